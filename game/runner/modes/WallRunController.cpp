/*
 * Moves the character along the left or right wall. GoToWall hands the base controller a target
 * point, while a hop, a fatal fall and the leap back after a death are routines that share the
 * handle hop, so one of them runs at a time. Routines and OnUpdate write Movement as this frame's
 * step towards a wanted place, and OnUpdate draws him back to the wall when no such move is under
 * way. A jump asked for too early waits in wantsJumpUntil.
 */
#include "game/runner/modes/WallRunController.h"

#include "engine/core/Time.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/render/camera/CameraController.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/LevelController.h"
#include "game/track/objects/LevelTrigger.h"

namespace game {

namespace {

constexpr float ChangeWay = 9, HopWay = 12;  // along the track
constexpr float HopWidth = 1.8f;
constexpr float ShortestWay = 1;
constexpr float LateWish = 0.15f;  // seconds before the end of a jump from which on the next one may be asked for
constexpr float ReturnSpeed = 10;  // to the wall, when a move was cut short; units a second

// From so far below he leaps up when the run goes on, in so many seconds.
constexpr float Depth = 5, ComeBackTime = 0.9f;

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
    // Reading the wish also clears it, so it counts once. Asked for 0.1 s before a hop ends, it
    // still has 0.05 s left on landing; asked for 0.3 s before, it has run out and is dropped.
    if (Time::Now() <= std::exchange(wantsJumpUntil, 0)) Jump();
    // Jump may just have started a hop, which steers Movement.x itself.
    if (isHopping || hop.IsRunning()) return;
    // PlaceOnWall takes his own z, so this step has no forward part. It is at most 10 units a
    // second, about 0.17 in a frame of 1/60 s, and zero once he is on the wall.
    const Vector3 place = node->Position(), way = MoveTowards(place, PlaceOnWall(), ReturnSpeed * Time::Delta()) - place;
    Movement.x = way.x;
    Movement.y = way.y;
}

void WallRunController::ActivateController(float startDistance) {
    MovementController::ActivateController(startDistance);
    // Set directly, since SetMovementState would show him running on the wall while he is still on
    // his way to it.
    state = MovementState::Running;
    isComing = true;
    wantsJumpUntil = 0;
    // To the side where he is going, else where he is.
    const float x = node->Position().x, way = Runner().BasicRunner->Movement.x;
    GoToWall((way != 0 ? way : x) < 0 ? Lane::Left : Lane::Right, std::max(startDistance, ShortestWay));
}

// ---------------------------------------------------------------------------------------------------- what the player wants

bool WallRunController::Obeys() const {
    return isHopping || ControlState.Has(ControlStateFlags::InputControl);
}

void WallRunController::Jump() {
    if (!Obeys()) return;
    if (isHopping || hop.IsRunning()) {
        const bool changesWalls = isHopping && !isComing;  // else it would be a jump out of a jump
        // In a change of walls the wish has no time limit; on the first way to the wall or in a
        // hop it lasts 0.15 s.
        wantsJumpUntil = changesWalls ? std::numeric_limits<double>::infinity() : Time::Now() + LateWish;
        return;
    }
    Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::CountJump, 1);
    hop = ownRoutines.Start(HopRoutine(), {.owner = this});
}

void WallRunController::ChangeWall(Lane wall) {
    if (wall == CurrentLane || !Obeys()) return;
    Main::instance->RuntimeStatisticsValues->AddStat(
        wall == Lane::Right ? StatValueKey::CountSwipeRight : StatValueKey::CountSwipeLeft, 1);
    // From here on a jump asked for on the way is kept without a time limit. The hop is killed
    // next, and the new move starts from wherever it had brought him.
    isComing = false;
    hop.Kill();
    GoToWall(wall, ChangeWay);
}

void WallRunController::GoToWall(Lane wall, float distance) {
    // CurrentLane must be set before PlaceOnWall is called, which reads it.
    PreviousLane = CurrentLane = RequestedLane = wall;
    FollowToLane(wall);
    const Vector3 end = PlaceOnWall();
    const float aside = end.x - node->Position().x;
    // With lanes 3 wide, an end 1 unit aside shows the jump, and one 3 units to the left the
    // change to the left.
    ShowInAir(std::abs(aside) < LevelController::LaneWidth() / 2 ? JumpId : aside < 0 ? ChangeLaneLeftId : ChangeLaneRightId);
    StartMoveToEndPosition(end + Forward * distance);
}

void WallRunController::Arrive() {
    isComing = false;
    ShowOnWall();
}

Vector3 WallRunController::PlaceOnWall() const {
    return {LevelController::GetLaneXPos(CurrentLane), LevelController::GetGroundYPos() + LevelController::LayerHeight(),
            node->Position().z};
}

// Off the wall, and back to it.
Routine WallRunController::HopRoutine() {
    ShowInAir(JumpId);
    const float wall = LevelController::GetLaneXPos(CurrentLane), away = wall < 0 ? 1.0f : -1.0f;
    // At speed 24 the 12 units take 0.5 s. The floor of 1 prevents a division by zero and keeps a
    // hop within 12 s.
    const float duration = HopWay / std::max(TargetMovementSpeed(), 1.0f);
    for (float share = 0; share < 1; co_await NextFrame()) {
        share = std::min(share + Time::Delta() / duration, 1.0f);
        const float width = MySettings->TransitionJumpCurve.At(share) * HopWidth;
        // Measured from where he really is, so that errors of earlier frames don't add up.
        Movement.x = wall + away * width - node->Position().x;
    }
    ShowOnWall();
}

// ---------------------------------------------------------------------------------------------------- how he moves now

void WallRunController::ShowInAir(ParameterId move) {
    AudioSystem::Play(SoundEffectId::Jump);
    SetOnGround(false);
    Runner().ResetTriggers();
    Runner().SetTrigger(move);
}

void WallRunController::ShowOnWall() {
    if (StateMachine* model = Runner().GetMyAnimator()) model->SetFloat(XPositionId, LevelController::GetLaneXPos(CurrentLane));
    Runner().ResetTriggers();
    Runner().SetTrigger(CurrentLane == Lane::Left ? RunOnLeftWallId : RunOnRightWallId);
}

void WallRunController::SetMovementState(MovementState next) {
    if (next == state) return;
    state = next;
    if (next == MovementState::Running) ShowOnWall();
    if (next != MovementState::Dead) return;
    // Must come before the fall starts, because it kills whatever hop holds. While the fall runs
    // in hop, OnUpdate doesn't pull him back to the wall.
    ForceStopAllMovement();
    PlayDeathAnim();
    PlayFallSound();
    hop = ownRoutines.Start(FallDeathRoutine(), {.owner = this});
}

void WallRunController::ForceStopAllMovement() {
    hop.Kill();
    StopHopping();
}

// He runs on through what he knocks away: there is no ground to stand on for a punch.
void WallRunController::HeadOnCollision(LaneObject& obstacle) {
    if (IsDead()) return DestroyObjectAndSpawnCoins(obstacle);  // he falls past it
    // Stopped first: the runner's answer may leave him dead, and a later stop would kill a fall
    // already begun in hop.
    ForceStopAllMovement();
    Runner().HeadOnCollision(obstacle);
    if (!IsDead()) ShowOnWall();
}

void WallRunController::SideCollision(LaneObject&) {
    if (IsDead()) return;
    ForceStopAllMovement();
    Runner().SideCollision();
    ShowOnWall();
}

void WallRunController::RunContinued() {
    MovementController::RunContinued();
    AdjustCameraToLane(CurrentLane);  // he may have died on his way there
    wantsJumpUntil = 0;
    hop.Kill();
    hop = ownRoutines.Start(ComeBackRoutine(), {.owner = this});
}

Routine WallRunController::ComeBackRoutine() {
    const Vector3 end = PlaceOnWall();
    node->SetPosition(end - Up * Depth);
    ShowInAir(JumpId);
    for (float share = 0; share < 1; co_await NextFrame()) {
        share = std::min(share + Time::Delta() / ComeBackTime, 1.0f);
        // The gap below the wall place closes fast, then gently: 5 units at share 0, 1.25 at 0.5,
        // none at 1.
        Movement.y = end.y - Depth * (1 - share) * (1 - share) - node->Position().y;
    }
}

void WallRunController::AdjustCameraToLane(Lane lane) {
    CameraController* cameras = CameraController::instance.Get();
    if (!cameras) return;
    if (lane == Lane::Middle) cameras->ActivateWallRunMiddleCamera();
    if (lane == Lane::Right) cameras->ActivateWallRunRightCamera();
    if (lane == Lane::Left) cameras->ActivateWallRunLeftCamera();
    cameras->runningCameraDolly->TriggerY(LevelController::GetGroundYPos(), false);  // he may have leapt up there from a jump
}

void WallRunController::OnRaycastEnter(const Hit& hit) {
    auto* trigger = hit.collider->node->Get<LevelTrigger>();
    if (!trigger) return MovementController::OnRaycastEnter(hit);
    if (trigger->GlobalType != GlobalType::GameModeEnd) return;
    EndTriggerHit = true;
    Runner().GameModeActivator = trigger;
    // The distance runs to the far edge of the trigger: with that edge at z = 120 and him at 112
    // it is 8.
    LevelController::instance->EndGameMode(hit.collider->WorldBounds().max.z - node->Position().z);
}

}  // namespace game
