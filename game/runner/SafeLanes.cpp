#include "game/runner/SafeLanes.h"

#include "game/runner/MainCharacterController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void SafeLanes::MoveToSafeLane(bool, bool) {}

void SafeLanes::MoveToSafeContinueSpot(int) {}

float SafeLanes::LaneSafeDistanceLeft(int, int, float, bool, float) {
    return {};
}

MainCharacterController& SafeLanes::Controller() {
    return static_cast<MainCharacterController&>(*this);
}

void SafeLanes::WarpToSafeSpot(const Vector3&, int, int) {}

}  // namespace game
