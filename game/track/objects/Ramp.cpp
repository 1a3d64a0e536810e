/*
 * Finds the ramp's collider and the lane object above it on creation.
 */
#include "game/track/objects/Ramp.h"

#include "game/track/objects/LaneObject.h"

namespace game {

void Ramp::OnCreate() {
    rampCollider = Get<Collider>();
    laneObject = node->GetAbove<LaneObject>(true);
}

}  // namespace game
