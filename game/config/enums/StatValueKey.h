// What is counted: in a run, and over all runs of the player.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(StatValueKey, int32_t, None, CountRuns, FreeRunDistanceRunned, SecondsRunned, CoinsCollected, CountSwipeLeft,
            CountSwipeRight, CountJump, CountSlide, CountPowerupsCollected = 11, CountMissionItemCollected, SpeedIncreaseCount,
            JunctionsTaken, CurrentBlockDifficulty, CountPowerCollected, CountEnergyCollected, MissionDistanceRan,
            KeepRunningUsed, GlovesUsed, StuntScoreGained, StarsGained, NearMiss, StuntsPerformed, COUNT)

}  // namespace game
