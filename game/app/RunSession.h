// RunSession: the run that is being played, or prepared.
#pragma once

#include "game/app/MissionType.h"
#include "game/app/RunBonusType.h"
#include "game/app/RuntimeStatistics.h"
#include "game/foundation/SiteId.h"

namespace game {

ENGINE_ENUM(RunKind, int8_t, None, free_run, mission)

ENGINE_ENUM(LevelStartType, int32_t, RotateCameraAndRunToTargetSite, TeleportToTargetSite)

// What the character is better at in this run.
struct CurrentRunBonus {
    RunBonusType RunBounusType = RunBonusType::None;
    float RunBonusValue = 0;
};

class RunSession final : public RuntimeStatistics {
public:
    RunKind PlayMode = RunKind::None;
    int MissionIndex = -1;  // in the list of missions
    game::MissionType MissionType = game::MissionType::None;

    LevelStartType levelStartType = LevelStartType::RotateCameraAndRunToTargetSite;
    SiteId levelStartingSite = SiteId::None;
    game::CurrentRunBonus CurrentRunBonus;
};

}  // namespace game
