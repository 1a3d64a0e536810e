#include "game/runner/modes/WallRunController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void WallRunController::InitSettings(const GeneralConfigsAsset&) {}

void WallRunController::MoveRight() {}

void WallRunController::MoveLeft() {}

void WallRunController::Jump() {}

void WallRunController::ForceStopAllMovement() {}

void WallRunController::HeadOnCollision(LaneObject&) {}

void WallRunController::SideCollision(LaneObject&) {}

void WallRunController::AdjustCameraToLane(Lane) {}

void WallRunController::OnCreate() {}

void WallRunController::ActivateController(float) {}

}  // namespace game
