#include "game/runner/modes/SuperHeroController.h"

#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/runner/MainCharacterController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void SuperHeroController::InitSettings(const GeneralConfigsAsset& configs) {
    ModeSettings = MySettings = configs.SuperHeroSettings;
}

void SuperHeroController::MoveRight() {}

void SuperHeroController::MoveLeft() {}

void SuperHeroController::RunEnded() {}

void SuperHeroController::OnCreate() {
    MovementController::OnCreate();
    InitSettings(ResourceService::Get().GetGeneralConfigs());
}

void SuperHeroController::OnStart() {}

void SuperHeroController::OnUpdate() {}

void SuperHeroController::OnLateUpdate() {}

void SuperHeroController::ActivateController(float startDistance) {
    MovementController::ActivateController(startDistance);
    Runner().SetBool(SuperHeroID, true);
    Runner().SetBool(OnGroundId, false);
}

Routine SuperHeroController::SuperHeroFlightRoutine() {
    co_return;
}

Routine SuperHeroController::LaunchRoutine() {
    co_return;
}

Routine SuperHeroController::FlyRoutine() {
    co_return;
}

Routine SuperHeroController::LandRoutine() {
    co_return;
}

Routine SuperHeroController::FlashRoutine(bool) {
    co_return;
}

void SuperHeroController::CleanUp() {}

void SuperHeroController::SpawnFlightCoins() {}

void SuperHeroController::ReturnFlightCoins() {}

void SuperHeroController::RequestLane(Lane) {}

Routine SuperHeroController::SuperHeroLaneChangeRoutine() {
    co_return;
}

}  // namespace game
