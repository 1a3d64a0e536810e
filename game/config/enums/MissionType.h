// What kind of task a mission sets.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// Refill_Timed: run on for so many seconds, kept going by what is collected. Grind: counts over several runs.
ENGINE_ENUM(MissionType, uint8_t, None, Run, Refill_Timed, Collect, Collect_Letters, Grind, Get_StuntPoints, COUNT)

// The task itself: its kind, what is collected and its picture stand in the MissionsInfoAsset.
ENGINE_ENUM(MissionGoal, int32_t, None, Run_Distance, Run_OnWater, Collect_Vanes, Collect_Plans, Collect_Balloons,
            Gather_Umbrellas, Collect_Letters, Perform_Stunts, COUNT)

}  // namespace game
