// The switches of the general configuration.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// Gives each switch one bit, so that many fit into one number: ObjectBatchingEnabled and
// ObjectBatchingCombine together are 4 + 8 = 12. A switch is tested with a bitwise and, not by
// comparing the whole number. The values run through all powers of two from 1 to 1073741824, which
// is bit 30. Only the sign bit of int32_t is left, so a further switch needs a wider type. Some
// switches turn a thing on and others turn it off, as DisableMirroredBlocks does, so 0 does not
// mean that everything is off.
ENGINE_ENUM(GeneralFlag, int32_t, None = 0, ForcedAdsEnabled = 1, ForcedAdsOnGiveUp = 2, ObjectBatchingEnabled = 4,
            ObjectBatchingCombine = 8, ObjectBatchingColors = 16, MissionEnergyDisabled = 32,
            MissionEnergyDecreaseOnLossOnly = 64, TightEnergy = 128, ResetDailyMissionProgressShownEveryRun = 256,
            KeepBlockRandomizationListBetweenRuns = 512, CollectableCurvesScaleWithSpeed = 1024, DisableMirroredBlocks = 2048,
            CanPauseDuringStunt = 4096, HideNearMissText = 8192, ShowStuntFailText = 16384, ShowStuntFailScore = 32768,
            PerMissionHealthSpawnDistance = 65536, PerMissionMinMaxSpeed = 131072, ApplyMinSpeedImmediately = 262144,
            SimplifiedUIFlow = 524288, ForcedUpdate = 1048576, ShowGameStartOfferWithoutAnyMissionsCompleted = 2097152,
            DontSpawnExtraHealth = 4194304, EnableDestructionRange = 8388608, EnableInstakill = 16777216,
            NoRandomizeTransitionOrder = 33554432, UseOneStarMissions = 67108864, ShowLeaderboardOnApplicationStart = 134217728,
            SpeedPerStar = 268435456, ShowLeaderboardAfterMission = 536870912, ShowLeaderboardAfterFreeRun = 1073741824)

}  // namespace game
