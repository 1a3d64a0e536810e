// Collectables that keep a distance from each other. Each group has its own.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(CollectableSpawnGroup, int16_t, None, Default, MissionCollectable, HealthCollectable, TrickyJumpHealthCollectable,
            CannonCollectable, GuaranteedHealthCollectable, GuaranteedMissionCollectable, SuperPowersCollectable,
            TrickyJumpSuperPowersCollectable, COUNT)

}  // namespace game
