#include "game/runner/MainCharacterController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void MainCharacterController::EnableCharacter() {}

void MainCharacterController::DisableCharacter() {}

void MainCharacterController::CheckGameMode(float) {}

void MainCharacterController::ChangeActiveController(MovementController&, float, bool) {}

SwipeType MainCharacterController::HandleSwipeInput(float, float) {
    return {};
}

bool MainCharacterController::HandleHold() {
    return {};
}

void MainCharacterController::HandleTapEnd() {}

void MainCharacterController::CheckKeyboardInput() {}

void MainCharacterController::SetSpeed(int) {}

void MainCharacterController::IncreaseSpeed(bool) {}

bool MainCharacterController::CheckMinSpeedReached() {
    return {};
}

float MainCharacterController::GetMovementSpeed() const {
    return {};
}

float MainCharacterController::GetBaseMovementSpeed() const {
    return {};
}

float MainCharacterController::GetDefaultModeBaseMovementSpeed() const {
    return {};
}

bool MainCharacterController::IsLaneHeightChangeOngoing() const {
    return {};
}

void MainCharacterController::EndRun() {}

void MainCharacterController::Continue() {}

std::vector<LaneObject*> MainCharacterController::GetCollectablesInFront(float) const {
    return {};
}

void MainCharacterController::GeneralConfigsReload() {}

void MainCharacterController::OnCreate() {}

void MainCharacterController::OnStart() {}

void MainCharacterController::OnDestroy() {}

void MainCharacterController::DisableAllControllers() {}

}  // namespace game
