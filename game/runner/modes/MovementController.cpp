#include "game/runner/modes/MovementController.h"

#include <cstdlib>

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void MovementController::EnableController(float) {}

void MovementController::DisableController() {}

void MovementController::Continue() {}

void MovementController::WarpToLane(Lane, float) {}

void MovementController::AdjustCameraToLane(Lane) {}

void MovementController::CancelJump(float, bool) {}

void MovementController::ExitRamp() {}

bool MovementController::PerformPunch(LaneObject&) {
    return {};
}

bool MovementController::CheckCollisionEnergyDeath() {
    return {};
}

void MovementController::CheckMissionEnergyDeath() {}

void MovementController::RunContinued() {}

void MovementController::RunEnded() {}

void MovementController::SetForwardRotation() {}

void MovementController::SetHighJumpStatus(bool) {}

void MovementController::CheckStartingBlockSpeedup() {}

void MovementController::StartMoveToEndPosition(const Vector3&) {}

void MovementController::OnCreate() {}

void MovementController::OnStart() {}

void MovementController::OnLateUpdate() {}

void MovementController::ActivateController(float) {}

void MovementController::ResumeRun() {}

void MovementController::ClimbOntoRamp(const Hit&) {}

void MovementController::EnterRamp(const Hit&) {}

void MovementController::OnRaycastEnter(const Hit&) {}

void MovementController::PlayDeathAnim() {}

MainCharacterController& MovementController::Runner() const {
    std::abort();
}

StateMachine& MovementController::Animator() const {
    std::abort();
}

void MovementController::HandleContact(const Hit&) {}

void MovementController::HandleObstacleContact(const Hit&) {}

void MovementController::HandleRampSide(const Hit&) {}

void MovementController::HandleRampContact(const Hit&) {}

void MovementController::HandleCollectableContact(const Hit&) {}

void MovementController::FollowRampSlope(const Hit&) {}

void MovementController::StopAtContact(const Hit&) {}

void MovementController::EndRun() {}

void MovementController::After(float, void (game::MovementController::*)()) {}

Routine MovementController::MoveToEndPositionRoutine(Vector3) {
    co_return;
}

Routine MovementController::ShockwaveClearRoutine(float) {
    co_return;
}

void MovementController::DestroyObjectAndSpawnCoins(LaneObject&) {}

}  // namespace game
