/*
 * Announces a star won during the run. init picks the view by the mission's completion: the next
 * target after an early star, the winning view after the last. MissionCompleted switches an open
 * panel from the first view to the second, and OnUpdate closes the panel after its time unless
 * keepOpen is set.
 */
#include "game/ui/run/UiCanvas_MissionTargetReched.h"

#include "engine/core/Time.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/config/Mission.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/resources/ResLoad.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/run/MissionTargetInfo.h"
#include "game/ui/run/UiCanvas_GamePlay.h"

namespace game {

void UiCanvas_MissionTargetReched::init(const PanelArgs& args, const PanelLoads&) {
    keepOpen = args.Get<bool>(0);
    if (auto* hud = Panels().GetInstance<UiCanvas_GamePlay>()) hud->InitStar();
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    const int stars = mission ? mission->completion : 0;
    // No mission or no star yet: neither view is switched on, and the timer still closes the panel
    // unless it is kept open.
    if (stars == 0) return;
    if (stars >= Mission::Stars) return ShowStars();
    Show(LevelUp, true);
    Node* next = AddMissionTargetInfo(MissionInfoHolder.Get(), true, args.Get<bool>(1));
    if (auto* target = next ? next->Get<MissionTargetInfo>() : nullptr) Show(target->HeaderText, false);
    AudioSystem::Play(stars == 1 ? SoundEffectId::One : SoundEffectId::Two, true);
}

void UiCanvas_MissionTargetReched::MissionCompleted() {
    if (auto* hud = Panels().GetInstance<UiCanvas_GamePlay>()) hud->MissionComplete();
    Show(LevelUp, false);
    ShowStars();
    // Stops the timer, which may have run for a while already for the star before and would
    // otherwise cut the winning view short.
    keepOpen = true;
}

void UiCanvas_MissionTargetReched::ShowStars() {
    Show(YouWin, true);
    Stars->Land(Mission::Stars);
    ShowReward();
    AudioSystem::Play(SoundEffectId::Three, true);
}

// Of the last star. What the others bring is shown while he runs on.
void UiCanvas_MissionTargetReched::ShowReward() {
    const std::vector<Value>& rewards = Main::instance->RuntimeStatisticsValues->MissionRewards;
    Show(Reward, !rewards.empty());
    // The lines below read the first entry, so an empty list must end here.
    if (rewards.empty()) return;
    RewardImage->sprite = ResLoad::instance->GetImageWithGlobalType(rewards[0].Type);
    Write(RewardText, fmt::format("+{}", rewards[0].Amount));
}

void UiCanvas_MissionTargetReched::OnUpdate() {
    if (keepOpen || isClosing()) return;
    visibleSeconds += Time::Delta();
    if (visibleSeconds >= VisibleDuration) Close(false, false);
}

}  // namespace game
