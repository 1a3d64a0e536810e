/*
 * Deals a daily mission to each slot, counts its progress during runs and pays for it. A slot's
 * configuration names the saved values that hold its mission, its skip time and whether it is
 * active, while progress is saved under the mission's own key. In a run,
 * TryAddDailyMissionProgress goes through the missions still open there and passes each one it
 * advances to UpdateDailyMissionProgress, which pays the mission's reward. The chest for
 * completing all slots is separate and comes from TryClaimDailyMissions.
 */
#include "game/data/PlayerDailyMissions.h"

#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/ResourceService.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/data/DataHandler.h"
#include "game/data/PlayerScreens.h"

namespace game {

namespace {

const DailyMissionsAsset& Daily() {
    return ResourceService::Get().GetDailyMissions();
}

int CountSlots() {
    return static_cast<int>(Daily().CurrentDailyMissions.size());
}

// Whether one of the first `count` slots, but not `slot`, asks for the same thing.
bool IsLikeAnother(const DailyMission& mission, int slot, int count) {
    for (int i = 0; i < count; i++) {
        const DailyMission* other = i == slot ? nullptr : Daily().GetCurrentDailyMission(i);
        if (other && other->Kind == mission.Kind && other->TargetLaneObject == mission.TargetLaneObject) return true;
    }
    return false;
}

}  // namespace

// The saved number can run past the target, so 13 of 10 is given as 10. A slot without a mission
// gives -1.
int PlayerDailyMissions::GetCurrentDailyMissionProgress(int slot) const {
    const DailyMission* mission = Daily().GetCurrentDailyMission(slot);
    return mission ? std::min(Values().GetInt(mission->SaveValueInt), mission->Target) : -1;
}

int PlayerDailyMissions::GetCurrentDailyMissionTarget(int slot) const {
    const DailyMission* mission = Daily().GetCurrentDailyMission(slot);
    return mission ? mission->Target : -1;
}

bool PlayerDailyMissions::IsCurrentDailyMissionCompleted(int slot) const {
    const DailyMission* mission = Daily().GetCurrentDailyMission(slot);
    return mission && Values().GetInt(mission->SaveValueInt) >= mission->Target;
}

void PlayerDailyMissions::RandomizeNewDailyMissions(int slot) {
    const std::vector<DailyMission>& missions = Daily().Missions;
    for (int i = 0; i < CountSlots(); i++) {
        if (slot != -1 && slot != i) continue;
        const DailyMissionSlot& place = Daily().CurrentDailyMissions[i];
        // The mission the slot holds, or held until it was skipped, so that it isn't dealt again
        // at once. If the slot is neither active nor skipped, its saved index counts for nothing.
        const int before = Values().GetFlag(place.ActiveSaveValue) || Values().GetInt(place.SkipTimeSaveValue) != 0
                               ? Values().GetInt(place.MissionIndexSaveValue)
                               : -1;
        std::vector<int> choice, different;
        for (int m = 0; m < static_cast<int>(missions.size()); m++) {
            if (static_cast<int>(missions[m].Difficulty) != i || m == before) continue;
            choice.push_back(m);
            // In a new set the later slots still hold the old one.
            if (!IsLikeAnother(missions[m], i, slot == -1 ? i : CountSlots())) different.push_back(m);
        }
        // A mission unlike those in the other slots is preferred, but a similar one is better than
        // none.
        if (!different.empty()) choice = different;
        int chosen = before;  // when there is no other
        if (!choice.empty()) chosen = choice[MainBase::RandomGenerator.NextUpTo(static_cast<uint32_t>(choice.size()) - 1)];
        // The slot's difficulty has no mission at all and there was none before, so the slot stays
        // as it is.
        if (chosen < 0) continue;
        Values().SetInt(place.MissionIndexSaveValue, chosen);
        Values().SetInt(place.SkipTimeSaveValue, 0);
        Values().SetFlag(place.ActiveSaveValue, true);
        // Progress belongs to the mission and not to the slot, so what is left from an earlier
        // time has to be cleared.
        Values().SetInt(missions.at(chosen).SaveValueInt, 0);
    }
}

void PlayerDailyMissions::StartNewDailyMissions() {
    // Must come before the rest: dealing new missions sets progress back to 0, and a chest earned
    // but not yet claimed would be lost.
    TryClaimDailyMissions();  // of the day before, if he hasn't looked at them since
    Values().SetInt(IntValueKey::DailyMissionsClaimed, 0);
    RandomizeNewDailyMissions(-1);
}

void PlayerDailyMissions::CheckDailyMissions() {
    for (int i = 0; i < CountSlots(); i++) {
        if (!Daily().GetCurrentDailyMission(i)) RandomizeNewDailyMissions(i);
        const IntValueKey skipped = Daily().CurrentDailyMissions[i].SkipTimeSaveValue;
        if (IsAhead(Values().GetInt(skipped), NowLocal())) Values().SetInt(skipped, NowLocal());
    }
}

// Deals no new mission, but only notes the time and frees the slot. The mission's index stays
// saved, and RandomizeNewDailyMissions uses it to avoid the same one. A completed mission can't be
// skipped.
void PlayerDailyMissions::SkipDailyMission(int slot) {
    if (slot < 0 || slot >= CountSlots() || IsCurrentDailyMissionCompleted(slot)) return;
    Values().SetFlag(Daily().CurrentDailyMissions[slot].ActiveSaveValue, false);
    Values().SetInt(Daily().CurrentDailyMissions[slot].SkipTimeSaveValue, NowLocal());
}

void PlayerDailyMissions::TryClaimDailyMissions() {
    // Without slots the loop below would find nothing incomplete and give a chest for nothing. The
    // saved mark keeps it to one chest for each set.
    if (CountSlots() == 0 || Values().GetInt(IntValueKey::DailyMissionsClaimed) != 0) return;
    for (int i = 0; i < CountSlots(); i++)
        if (!IsCurrentDailyMissionCompleted(i)) return;
    Data().AddNewChest(GlobalType::Chest_Best, ChestGainReason::daily_mission_reward);
    Values().SetInt(IntValueKey::DailyMissionsClaimed, 1);
    Values().AddInt(IntValueKey::DailyRewardsClaimed, 1);
}

// ---------------------------------------------------------------------------------------------------- in a run

bool PlayerDailyMissions::NeedToTrackDailyMissions() const {
    return Main::instance && std::ranges::any_of(Main::instance->RuntimeStatisticsValues->DailyMissions,
                                                 [](const RunDailyMission& mission) { return mission.Index >= 0; });
}

void PlayerDailyMissions::TryAddDailyMissionProgress(DailyMissionKind kind, LaneObjectType object, int amount) {
    if (!Main::instance || kind == DailyMissionKind::None || amount <= 0) return;
    for (RunDailyMission& open : Main::instance->RuntimeStatisticsValues->DailyMissions) {
        if (open.Kind != kind) continue;
        if (open.TargetLaneObject != LaneObjectType::None && open.TargetLaneObject != object) continue;
        // Copied because `open` may be cleared below, which ends the tracking of this mission for
        // the run, while the index is still needed.
        const int index = open.Index;
        const DailyMission& mission = Daily().Missions.at(index);
        const int before = Values().GetInt(mission.SaveValueInt);
        if (Values().AddInt(mission.SaveValueInt, amount) >= mission.Target) open = {};
        UpdateDailyMissionProgress(index, before);
    }
}

void PlayerDailyMissions::UpdateDailyMissionProgress(int dailyMission, int progressBefore) {
    const DailyMission& mission = Daily().Missions.at(dailyMission);
    // Pays only on the step that reaches the target. With a target of 10, going from 8 to 13 pays;
    // a later step from 13 doesn't.
    if (progressBefore >= mission.Target || Values().GetInt(mission.SaveValueInt) < mission.Target) return;
    for (const MissionReward& reward : mission.MissionRewards)
        for (const TargetReward& each : reward.TargetRewards)
            Data().GiveCurrency(each.RewardType, each.RewardValue, CurrencyGainReason::mission_reward, false);
    PlayerScreens::Get().ShowDailyMissionCompleted(dailyMission);
}

}  // namespace game
