// KeyboardFocus: arrows, Tab and Enter for all that can be clicked on the topmost panel. The back key is not its matter.
//
// The first key shows where the focus is; a touch hides it. It begins on what is chosen of several, and goes along when that
// changes; else on the widest button of the panel that is seen and can be pressed, which is the one that most players want. A
// panel that was covered gets it back where it was. On a slider, left and right change the value. Where nothing lies above or
// below, the keys move the list.
#pragma once

#include <vector>

#include "game/ui/events/FocusFrame.h"

namespace game {

class GUIPanelBase;

class KeyboardFocus final : public Component {
public:
    std::shared_ptr<Sprite> frameSprite;
    FIELDS(frameSprite)

    void OnUpdate() override;
    void OnLateUpdate() override;

    Node* Focused() const { return shown ? focused.Get() : nullptr; }

private:
    struct Target {
        Ref<Node> node;
        Vector2 place{0}, size{0};  // on the screen
        bool invites = false;       // it may begin here
    };
    static std::vector<Target> TargetsOn(const GUIPanelBase& panel);
    static Node* StartAmong(const std::vector<Target>& targets);
    void EnterPanel(GUIPanelBase& top);
    void Move(Vector2 direction, const std::vector<Target>& targets);
    void Step(int way, const std::vector<Target>& targets);
    void Focus(Node* node);
    void Hide() { shown = false; }

    Ref<Node> focused;
    Ref<FocusFrame> frame;                                         // that it wears
    Ref<GUIPanelBase> panel;                                       // that it is on
    std::vector<std::pair<Ref<GUIPanelBase>, Ref<Node>>> covered;  // where it was on the panels below
    bool shown = false;
    bool followsChoice = false;  // it came to what was chosen then
    bool usesKeys = false;       // the player's last move was made with a key
};

}  // namespace game
