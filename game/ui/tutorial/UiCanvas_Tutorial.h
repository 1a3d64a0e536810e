// UiCanvas_Tutorial: one hint over the frozen run: a swipe to make, or something new that is explained.
//
// A swipe shows where it leads, and passes through the panel. Whoever has a keyboard at hand sees the key that does the same.
// What is explained lies in a box of its own that takes all touches, and is closed by its button.
#pragma once

#include <string>
#include <vector>

#include "engine/animation/StateMachine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/texts/LocalizationUIElement.h"
#include "game/ui/panels/GUIPanel.h"
#include "game/ui/tutorial/TutorialType.h"

namespace game {

class UiCanvas_Tutorial final : public GUIPanel {
public:
    Ref<StateMachine> TutorialHand;                       // points at something
    Ref<Node> SwipeUp, SwipeDown, SwipeLeft, SwipeRight;  // off, as all hints are
    Ref<Node> GlideInfo, GloveInfo, CollectableInfo, StuntInfo, LetterInfo;
    Ref<Image> CollectablePicture;               // of what the mission asks for
    Ref<LocalizationUIElement> CollectableText;  // a mission may have its own
    Ref<Label> LetterText;
    Ref<Node> PanelDarken;
    std::vector<Ref<Node>> Keys;  // of all hints
    FIELDS_OF(GUIPanel, TutorialHand, SwipeUp, SwipeDown, SwipeLeft, SwipeRight, GlideInfo, GloveInfo, CollectableInfo, StuntInfo,
              LetterInfo, CollectablePicture, CollectableText, LetterText, PanelDarken, Keys)
    OPERATIONS(ShowSwipeLeft, ShowSwipeRight, ShowSwipeDown, ShowSwipeUp, ShowGlideInfo, ShowGloveInfo, ShowCollectableInfo,
               ShowStuntInfo, ShowLetterInfo, ShowTutorialHand, ShowDarken, HideGlideInfo, HideGloveInfo, HideCollectableInfo,
               HideStuntInfo, HideLetterInfo, HideTutorialHand, HideDarken, HideAll)

    static PanelArgs GetArgs(TutorialType type) { return PanelArgs(type); }
    TutorialType tutorialType = TutorialType::None;

    // ---- swipes
    void ShowSwipeLeft() { Show(SwipeLeft, true); }
    void ShowSwipeRight() { Show(SwipeRight, true); }
    void ShowSwipeDown() { Show(SwipeDown, true); }
    // With what is written below it, in the dark.
    void ShowSwipeUp(bool withText);

    // ---- all others lie in the dark, which goes with each of them
    void ShowGlideInfo() { ShowInDark(GlideInfo, true); }
    void ShowGloveInfo() { ShowInDark(GloveInfo, true); }
    void ShowCollectableInfo();
    void ShowStuntInfo() { ShowInDark(StuntInfo, true); }
    // It comes later than the panel: the letter must be found first.
    void ShowLetterInfo(const std::string& letter);
    void ShowTutorialHand(const std::string& trigger);  // of its state machine
    void ShowDarken() { Show(PanelDarken, true); }
    void HideGlideInfo() { ShowInDark(GlideInfo, false); }
    void HideGloveInfo() { ShowInDark(GloveInfo, false); }
    void HideCollectableInfo() { ShowInDark(CollectableInfo, false); }
    void HideStuntInfo() { ShowInDark(StuntInfo, false); }
    void HideLetterInfo() { ShowInDark(LetterInfo, false); }
    void HideTutorialHand();
    void HideDarken() { Show(PanelDarken, false); }
    void HideAll();  // but the swipes

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void OnUpdate() override;

private:
    void ShowMovementHint();
    void ShowInDark(const Ref<Node>& hint, bool visible);
};

}  // namespace game
