/*
 * Shows the one hint that the panel was opened for. init hides the boxes, then picks by the
 * TutorialType in the arguments; for Movement it asks the TutorialSystem which swipe is awaited,
 * so that must be set before the panel opens. The letter isn't shown by init: the system calls
 * ShowLetterInfo once the panel is active.
 */
#include "game/ui/tutorial/UiCanvas_Tutorial.h"

#include "engine/input/Input.h"
#include "game/config/Mission.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/config/enums/TextId.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/resources/ResLoad.h"
#include "game/ui/tutorial/TutorialSystem.h"

namespace game {

void UiCanvas_Tutorial::init(const PanelArgs& args, const PanelLoads&) {
    // Has to come first, since hiding any box also turns off the darkness that the next one needs.
    HideAll();
    tutorialType = args.Get<TutorialType>(0);
    if (tutorialType == TutorialType::Movement) ShowMovementHint();
    if (tutorialType == TutorialType::Glove) ShowGloveInfo();
    if (tutorialType == TutorialType::Stunt) ShowStuntInfo();
    if (tutorialType == TutorialType::CollectHammer) ShowCollectableInfo();
}

void UiCanvas_Tutorial::OnUpdate() {
    // Checked in each frame, as the player may change devices. Keys are hidden only with a touch
    // screen and no keyboard in use.
    for (const Ref<Node>& key : Keys) Show(key, Input::IsKeyboardInUse() || !Input::HasTouchScreen());
}

void UiCanvas_Tutorial::ShowMovementHint() {
    if (!TutorialSystem::instance) return;
    switch (TutorialSystem::instance->waitForSwipe) {
        case SwipeType::None:
            return;
        case SwipeType::Left:
            return ShowSwipeLeft();
        case SwipeType::Right:
            return ShowSwipeRight();
        case SwipeType::Up:
            return ShowSwipeUp(false);
        case SwipeType::Down:
            return ShowSwipeDown();
        case SwipeType::Hold:
            return ShowGlideInfo();
    }
}

void UiCanvas_Tutorial::ShowInDark(const Ref<Node>& hint, bool visible) {
    Show(hint, visible);
    // All boxes share one darkness, so hiding one lightens the panel even if another is still
    // open.
    Show(PanelDarken, visible);
}

void UiCanvas_Tutorial::ShowSwipeUp(bool withText) {
    Show(SwipeUp, true);
    if (withText) ShowDarken();
    if (SwipeUp)
        if (auto* text = SwipeUp->GetBelow<Label>(true)) Show(text->node, withText);
}

void UiCanvas_Tutorial::ShowCollectableInfo() {
    const auto& infos = ResLoad::instance->missionsInfoAsset;
    const SpriteId icon = infos ? infos->GetMissionIcon(GameplayHelpers::GetCurrentMissionGoal()) : SpriteId::None;
    // Without a picture for the goal, or a text of the mission's own below, what the panel already
    // holds stays.
    if (auto picture = ResLoad::instance->GetImage(icon)) CollectablePicture->sprite = picture;
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    if (mission && mission->ObjectiveDesc != TextId::loc_none) CollectableText->id = mission->ObjectiveDesc;
    ShowInDark(CollectableInfo, true);
}

void UiCanvas_Tutorial::ShowLetterInfo(const std::string& letter) {
    Write(LetterText, letter);
    ShowInDark(LetterInfo, true);
}

void UiCanvas_Tutorial::ShowTutorialHand(const std::string& trigger) {
    if (!TutorialHand) return;
    ShowInDark(TutorialHand->node, true);
    TutorialHand->SetTrigger(trigger);
}

void UiCanvas_Tutorial::HideTutorialHand() {
    if (!TutorialHand) return;
    // It grows out of nothing when it comes again.
    if (Node* first = TutorialHand->node->Child(0)) first->SetLocalScale(Vector3(0));
    ShowInDark(TutorialHand->node, false);
}

void UiCanvas_Tutorial::HideAll() {
    HideTutorialHand();
    HideGloveInfo();
    HideCollectableInfo();
    HideGlideInfo();
    HideStuntInfo();
    HideLetterInfo();
}

}  // namespace game
