#include "game/runner/modes/WallRunController.h"

#include "engine/core/Time.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/render/camera/CameraController.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"
#include "game/track/objects/LevelTrigger.h"

namespace game {

namespace {

constexpr float ChangeWay = 10, HopWay = 10;  // along the track
constexpr float ShortestWay = 1;
constexpr float LateWish = 0.15f;  // seconds before the end of a move from which on the next one may be asked for
constexpr float ReturnSpeed = 10;  // to the wall, when a hop was cut short; units a second

}  // namespace

void WallRunController::InitSettings(const GeneralConfigsAsset& configs) {
    ModeSettings = MySettings = configs.WallRunSettings;
}

void WallRunController::OnCreate() {
    MovementController::OnCreate();
    InitSettings(Configs());
}

void WallRunController::OnUpdate() {
    MovementController::OnUpdate();
    if (!ControlState.Has(ControlStateFlags::InputControl) || hop.IsRunning()) return;
    if (const SwipeType late = std::exchange(wish, SwipeType::None); Time::Now() - wishTime <= LateWish) Want(late);
    if (isHopping || hop.IsRunning()) return;
    const float x = node->Position().x;
    Movement.x = MoveTowards(x, LevelController::GetLaneXPos(CurrentLane), ReturnSpeed * Time::Delta()) - x;
}

void WallRunController::ActivateController(float startDistance) {
    MovementController::ActivateController(startDistance);
    state = MovementState::Running;
    GoToWall(node->Position().x < 0 ? Lane::Left : Lane::Right, std::max(startDistance, ShortestWay));
}

void WallRunController::Want(SwipeType move) {
    if (isHopping || hop.IsRunning()) {
        wish = move;
        wishTime = Time::Now();
        return;
    }
    if (!ControlState.Has(ControlStateFlags::InputControl)) return;
    if (move == SwipeType::Left) ChangeWall(Lane::Left);
    if (move == SwipeType::Right) ChangeWall(Lane::Right);
    if (move != SwipeType::Up) return;
    Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::CountJump, 1);
    hop = ownRoutines.Start(HopRoutine(), {.owner = this});
}

void WallRunController::ChangeWall(Lane wall) {
    if (wall == CurrentLane) return;
    Main::instance->RuntimeStatisticsValues->AddStat(
        wall == Lane::Right ? StatValueKey::CountSwipeRight : StatValueKey::CountSwipeLeft, 1);
    GoToWall(wall, ChangeWay);
}

void WallRunController::GoToWall(Lane wall, float distance) {
    PreviousLane = CurrentLane = RequestedLane = wall;
    AdjustCameraToLane(wall);
    ShowOnWall();
    StartMoveToEndPosition({LevelController::GetLaneXPos(wall), LevelController::GetGroundYPos() + LevelController::LayerHeight(),
                            node->Position().z + distance});
}

void WallRunController::ShowOnWall() {
    if (StateMachine* model = Runner().GetMyAnimator()) model->SetFloat(XPositionId, LevelController::GetLaneXPos(CurrentLane));
    Runner().ResetTriggers();
    Runner().SetTrigger(CurrentLane == Lane::Left ? RunOnLeftWallId : RunOnRightWallId);
}

// Off the wall, and back to it.
Routine WallRunController::HopRoutine() {
    const float wall = LevelController::GetLaneXPos(CurrentLane), away = wall < 0 ? 1.0f : -1.0f;
    const float duration = HopWay / std::max(TargetMovementSpeed(), 1.0f);
    for (float share = 0; share < 1; co_await NextFrame()) {
        share = std::min(share + Time::Delta() / duration, 1.0f);
        const float height = MySettings->TransitionJumpCurve.At(share) * MySettings->TransitionJumpCurveHeight;
        Movement.x = wall + away * height - node->Position().x;
    }
}

void WallRunController::SetMovementState(MovementState next) {
    if (next == state) return;
    state = next;
    if (next == MovementState::Running) ShowOnWall();
    if (next != MovementState::Dead) return;
    ForceStopAllMovement();
    PlayDeathAnim();
}

void WallRunController::HeadOnCollision(LaneObject& obstacle) {
    ForceStopAllMovement();
    Runner().HeadOnCollision(obstacle);
}

void WallRunController::SideCollision(LaneObject&) {
    ForceStopAllMovement();
    Runner().SideCollision();
}

void WallRunController::AdjustCameraToLane(Lane lane) {
    CameraController* cameras = CameraController::instance.Get();
    if (!cameras) return;
    if (lane == Lane::Middle) cameras->ActivateWallRunMiddleCamera();
    if (lane == Lane::Right) cameras->ActivateWallRunRightCamera();
    if (lane == Lane::Left) cameras->ActivateWallRunLeftCamera();
}

void WallRunController::OnRaycastEnter(const Hit& hit) {
    auto* trigger = hit.collider->node->Get<LevelTrigger>();
    if (!trigger) return MovementController::OnRaycastEnter(hit);
    if (trigger->GlobalType != GlobalType::GameModeEnd) return;
    EndTriggerHit = true;
    Runner().GameModeActivator = trigger;
    LevelController::instance->EndGameMode(hit.collider->WorldBounds().max.z - node->Position().z);
}

}  // namespace game
