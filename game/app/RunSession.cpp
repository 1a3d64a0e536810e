/*
 * Holds what one run has to do with missions and bonuses, and works out how far the run has
 * brought them. SetMission settles the mission's type, and the queries for target and progress
 * then go through FindMission, which gives null unless the question concerns this run's mission.
 * What was achieved is read from the counters inherited from RuntimeStatistics, so the answers
 * change as those counters do.
 */
#include "game/app/RunSession.h"

#include "game/app/services/PlayerDataService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/MissionsInfoAsset.h"

namespace game {

void RunSession::SetMission(int index) {
    const std::vector<Mission>& missions = ResourceService::Get().GetMissions().Missions;
    if (index < 0 || index >= static_cast<int>(missions.size())) return;
    MissionIndex = index;
    MissionType = ResourceService::Get().GetMissionType(missions[index].MissionGoal);
    // Only a Grind mission takes earlier progress along: with 12 from before and 5 collected now,
    // GetMissionProgress gives 17.
    missionProgressAtStart = MissionType == game::MissionType::Grind ? missions[index].progress : 0;
    MissionRewards.clear();
}

void RunSession::ClearMission() {
    StarsGained = false;
    MissionIndex = -1;
    MissionType = game::MissionType::None;
    missionProgressAtStart = 0;
}

const Mission* RunSession::FindMission(int index) const {
    const std::vector<Mission>& missions = ResourceService::Get().GetMissions().Missions;
    // The type is tested because without a mission MissionIndex is -1, which the upper bound below
    // would let through.
    bool isOfThisRun = MissionType != game::MissionType::None && (index == -1 || index == MissionIndex);
    return isOfThisRun && MissionIndex < static_cast<int>(missions.size()) ? &missions[MissionIndex] : nullptr;
}

int RunSession::GetMissionTarget(int index, bool previous) const {
    const Mission* mission = FindMission(index);
    if (!mission) return 0;
    // A copy, so that stepping completion back leaves the shared configuration untouched. At
    // completion 0 the previous target equals the current one.
    Mission asked = *mission;
    if (previous) asked.completion = std::max(0, asked.completion - 1);
    return asked.GetCurrentTargetValue();
}

int RunSession::GetMissionProgress(int index, bool) const {
    if (!FindMission(index)) return 0;
    switch (MissionType) {
        case game::MissionType::Run:
            return GetStat(StatValueKey::MissionDistanceRan);
        case game::MissionType::Refill_Timed:
            return GetStat(StatValueKey::SecondsRunned);
        case game::MissionType::Get_StuntPoints:
            return GetStat(StatValueKey::StuntsPerformed);
        default:
            return GetStat(StatValueKey::CountMissionItemCollected) + missionProgressAtStart;
    }
}

int RunSession::GetBonus(RunBonusType type) const {
    if (CurrentRunBonus.RunBounusType != type) return 0;
    const int gained = GetStat(type == RunBonusType::Coins ? StatValueKey::CoinsCollected : StatValueKey::StuntScoreGained);
    // The bonus value is a factor on the whole amount, and only the surplus is returned: 1.5 with
    // 101 coins gives 151 - 101 = 50.
    return static_cast<int>(CurrentRunBonus.RunBonusValue * static_cast<float>(gained)) - gained;
}

void RunSession::AssignDailyMission(int dailyMission, int slot) {
    const DailyMissionsAsset& daily = ResourceService::Get().GetDailyMissions();
    // The slot indexes both lists, so the shorter one bounds it. A refused assignment leaves the
    // slot's old entry in place.
    if (slot < 0 || slot >= static_cast<int>(std::min(DailyMissions.size(), daily.CurrentDailyMissions.size()))) return;
    if (dailyMission < 0 || dailyMission >= static_cast<int>(daily.Missions.size())) return;
    const DailyMission& mission = daily.Missions[dailyMission];
    const PlayerDataService& player = PlayerDataService::Get();
    if (!player.GetFlag(daily.CurrentDailyMissions[slot].ActiveSaveValue)) return;
    if (player.GetInt(mission.SaveValueInt) >= mission.Target) return;
    DailyMissions[slot] = {mission.Kind, mission.TargetLaneObject, dailyMission};
}

}  // namespace game
