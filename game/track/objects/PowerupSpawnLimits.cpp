#include "game/track/objects/PowerupSpawnLimits.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void PowerupSpawnLimits::Start(float, uint8_t) {}

void PowerupSpawnLimits::StartAfterFlight(uint8_t) {}

void PowerupSpawnLimits::Reset(float) {}

bool PowerupSpawnLimits::Allows(CollectableSpawnGroup, float) const {
    return {};
}

void PowerupSpawnLimits::Advance(CollectableSpawnGroup, float, uint8_t) {}

}  // namespace game
