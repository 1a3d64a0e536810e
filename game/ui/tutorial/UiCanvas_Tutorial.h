// UiCanvas_Tutorial: one hint over the frozen run: a swipe to make, or something new that is explained.
//
// A swipe shows where it leads, and passes through the panel. What is explained lies in a box of its own that takes all touches,
// and is closed by its button.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/ui/GUIPanel.h"
#include "game/ui/tutorial/TutorialType.h"

namespace game {

class UiCanvas_Tutorial final : public GUIPanel {
public:
    Ref<Node> SwipeUp, SwipeDown, SwipeLeft, SwipeRight;
    Ref<Node> GlideInfo, GloveInfo, CollectableInfo, StuntInfo, LetterInfo;
    Ref<Image> CollectablePicture;  // of what the mission asks for
    Ref<Label> LetterText;
    Ref<Node> PanelDarken;
    FIELDS_OF(GUIPanel, SwipeUp, SwipeDown, SwipeLeft, SwipeRight, GlideInfo, GloveInfo, CollectableInfo, StuntInfo, LetterInfo,
              CollectablePicture, LetterText, PanelDarken)

    static PanelArgs GetArgs(TutorialType type) { return PanelArgs(type); }
    TutorialType tutorialType = TutorialType::None;

    // It comes later than the panel: the letter must be found first.
    void ShowLetterInfo(char letter);

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;

private:
    void ShowMovementHint();
    void ShowInfo(const Ref<Node>& info);  // in the dark
    void ShowCollectableInfo();
};

}  // namespace game
