#include "game/runner/modes/SuperHeroController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void SuperHeroController::InitSettings(const GeneralConfigsAsset&) {}

void SuperHeroController::MoveRight() {}

void SuperHeroController::MoveLeft() {}

void SuperHeroController::RunEnded() {}

void SuperHeroController::OnCreate() {}

void SuperHeroController::OnStart() {}

void SuperHeroController::OnUpdate() {}

void SuperHeroController::OnLateUpdate() {}

void SuperHeroController::ActivateController(float) {}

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
