#include "game/runner/modes/WallRunController.h"

#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void WallRunController::InitSettings(const GeneralConfigsAsset& configs) {
    ModeSettings = configs.WallRunSettings;
}

void WallRunController::MoveRight() {}

void WallRunController::MoveLeft() {}

void WallRunController::Jump() {}

void WallRunController::ForceStopAllMovement() {}

void WallRunController::HeadOnCollision(LaneObject&) {}

void WallRunController::SideCollision(LaneObject&) {}

void WallRunController::AdjustCameraToLane(Lane) {}

void WallRunController::OnCreate() {
    MovementController::OnCreate();
    InitSettings(ResourceService::Get().GetGeneralConfigs());
}

void WallRunController::ActivateController(float) {}

}  // namespace game
