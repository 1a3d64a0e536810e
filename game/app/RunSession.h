// RunSession: the run that is being played, or prepared.
#pragma once

#include <array>
#include <vector>

#include "game/app/RuntimeStatistics.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/Value.h"
#include "game/config/enums/MissionType.h"
#include "game/config/enums/RunBonusType.h"
#include "game/config/enums/SiteId.h"

namespace game {

class Mission;

ENGINE_ENUM(RunKind, int8_t, None, free_run, mission)

ENGINE_ENUM(LevelStartType, int32_t, RotateCameraAndRunToTargetSite, TeleportToTargetSite)

// What the character is better at in this run.
struct CurrentRunBonus {
    RunBonusType RunBounusType = RunBonusType::None;
    float RunBonusValue = 0;
};

// A daily mission that this run can bring forward.
struct RunDailyMission {
    DailyMissionKind Kind = DailyMissionKind::None;
    LaneObjectType TargetLaneObject = LaneObjectType::None;  // None: any
    int Index = -1;                                          // in the list of daily missions
};

class RunSession final : public RuntimeStatistics {
public:
    RunKind PlayMode = RunKind::None;

    // ---- the mission
    int MissionIndex = -1;  // in the list of missions
    game::MissionType MissionType = game::MissionType::None;
    int missionProgressAtStart = 0;     // of a Grind mission, from earlier runs
    std::vector<Value> MissionRewards;  // granted in this run
    bool StarsGained = false;           // in this run

    // An index outside the list changes nothing.
    void SetMission(int index);
    void ClearMission();
    // What the next star asks for, or the one before it, and how much of it is done. 0 outside a mission, and for a mission
    // that isn't this run's; -1 is the run's.
    int GetMissionTarget(int index, bool previous) const;
    int GetMissionProgress(int index, bool previous = false) const;

    // ---- daily missions
    std::array<RunDailyMission, 3> DailyMissions;
    void ClearDailyMissions() { DailyMissions = {}; }
    // One that is completed or was skipped is left out.
    void AssignDailyMission(int dailyMission, int slot);

    // ---- free runs
    int FreeRunDistanceTargetsCompleted = 0;
    int PlayerLeaderboardScoreBeforeRun = 0;

    LevelStartType levelStartType = LevelStartType::RotateCameraAndRunToTargetSite;
    SiteId levelStartingSite = SiteId::None;
    game::CurrentRunBonus CurrentRunBonus;
    // What it adds to the coins or the stunt points of the run; 0 when it is for something else.
    int GetBonus(RunBonusType type) const;

private:
    const Mission* FindMission(int index) const;
};

}  // namespace game
