#include "game/ui/tutorial/UiCanvas_Tutorial.h"

#include "game/config/Mission.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/resources/ResLoad.h"
#include "game/ui/tutorial/TutorialSystem.h"

namespace game {

void UiCanvas_Tutorial::init(const PanelArgs& args, const PanelLoads&) {
    tutorialType = args.Get<TutorialType>(0);
    if (tutorialType == TutorialType::Movement) ShowMovementHint();
    if (tutorialType == TutorialType::Glove) ShowInfo(GloveInfo);
    if (tutorialType == TutorialType::Stunt) ShowInfo(StuntInfo);
    if (tutorialType == TutorialType::CollectHammer) ShowCollectableInfo();
}

void UiCanvas_Tutorial::ShowMovementHint() {
    if (!TutorialSystem::instance) return;
    const SwipeType awaited = TutorialSystem::instance->waitForSwipe;
    if (awaited == SwipeType::Hold) return ShowInfo(GlideInfo);
    for (const auto& [swipe, arrow] : {std::pair{SwipeType::Up, SwipeUp},
                                       {SwipeType::Down, SwipeDown},
                                       {SwipeType::Left, SwipeLeft},
                                       {SwipeType::Right, SwipeRight}})
        Show(arrow, swipe == awaited);
}

void UiCanvas_Tutorial::ShowInfo(const Ref<Node>& info) {
    Show(info, true);
    Show(PanelDarken, true);
}

void UiCanvas_Tutorial::ShowCollectableInfo() {
    const auto& infos = ResLoad::instance->missionsInfoAsset;
    const SpriteId icon = infos ? infos->GetMissionIcon(GameplayHelpers::GetCurrentMissionGoal()) : SpriteId::None;
    if (auto picture = ResLoad::instance->GetImage(icon)) CollectablePicture->sprite = picture;
    ShowInfo(CollectableInfo);
}

void UiCanvas_Tutorial::ShowLetterInfo(char letter) {
    Write(LetterText, std::string(1, letter));
    ShowInfo(LetterInfo);
}

}  // namespace game
