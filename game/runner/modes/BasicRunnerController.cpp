#include "game/runner/modes/BasicRunnerController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

bool BasicRunnerController::IsInAir() const {
    return {};
}

void BasicRunnerController::ChangeLane(Lane) {}

bool BasicRunnerController::CheckEnableProcessHolds() {
    return {};
}

void BasicRunnerController::InitSettings(const GeneralConfigsAsset&) {}

void BasicRunnerController::DisableController() {}

void BasicRunnerController::MoveRight() {}

void BasicRunnerController::MoveLeft() {}

void BasicRunnerController::Jump() {}

void BasicRunnerController::Slide() {}

bool BasicRunnerController::Hold() {
    return {};
}

void BasicRunnerController::SetMovementState(MovementState) {}

void BasicRunnerController::ForceStopAllMovement() {}

void BasicRunnerController::HeadOnCollision(LaneObject&) {}

void BasicRunnerController::SideCollision(LaneObject&) {}

void BasicRunnerController::CollisionDeath() {}

void BasicRunnerController::DropDownDeath() {}

void BasicRunnerController::TargetReached() {}

void BasicRunnerController::RunContinued() {}

void BasicRunnerController::OnCreate() {}

void BasicRunnerController::OnEnable() {}

void BasicRunnerController::OnStart() {}

void BasicRunnerController::OnUpdate() {}

void BasicRunnerController::OnLateUpdate() {}

void BasicRunnerController::OnDisable() {}

void BasicRunnerController::ActivateController(float) {}

void BasicRunnerController::ResumeRun() {}

void BasicRunnerController::ClimbOntoRamp(const Hit&) {}

void BasicRunnerController::EnterRamp(const Hit&) {}

void BasicRunnerController::OnRaycastEnter(const Hit&) {}

void BasicRunnerController::MoveStep() {}

void BasicRunnerController::PauseRoutines() {}

void BasicRunnerController::ResumeRoutines() {}

Routine BasicRunnerController::LaneChangeRoutine() {
    co_return;
}

Routine BasicRunnerController::JumpRoutine() {
    co_return;
}

Routine BasicRunnerController::SlideRoutine() {
    co_return;
}

Routine BasicRunnerController::DropRoutine() {
    co_return;
}

Routine BasicRunnerController::QuickStopRoutine() {
    co_return;
}

Routine BasicRunnerController::FallDeathRoutine() {
    co_return;
}

void BasicRunnerController::RequestLane(Lane) {}

void BasicRunnerController::RequestJump() {}

void BasicRunnerController::RequestQuickLanding() {}

void BasicRunnerController::CancelJumpRequest() {}

void BasicRunnerController::SnapToLane() {}

void BasicRunnerController::StandOn(const Hit&) {}

void BasicRunnerController::CheckRunOffEdge() {}

void BasicRunnerController::CheckLandOnObstacle() {}

void BasicRunnerController::Land() {}

void BasicRunnerController::HandleTrigger(const LevelTrigger&, const Hit&) {}

void BasicRunnerController::EnterHole(const LevelTrigger&, float) {}

void BasicRunnerController::StartNearMissTracking(const Vector3&) {}

Routine BasicRunnerController::NearMissTrackerRoutine(Vector3) {
    co_return;
}

}  // namespace game
