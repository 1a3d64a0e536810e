/*
 * Hangs the runner below a balloon and turns the swing into Movement. ActivateController sets up
 * place, rope and balloon before it calls BeginSwing, and OnDisable undoes it. SwingTo and
 * MoveBalloonTo take absolute values, but add only the change since their last call to Movement.
 * As MovingObject::OnUpdate sets Movement afresh, steps of the swing belong after it and before
 * OnLateUpdate applies the sum.
 */
#include "game/runner/modes/RopeSwing.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"
#include "game/track/objects/LaneObject.h"

namespace game {

void RopeSwing::ActivateController(float startDistance) {
    MovementController::ActivateController(startDistance);
    state = MovementState::Running;
    CurrentLane = PreviousLane = RequestedLane = Lane::Middle;
    const Vector3 place(LevelController::GetLaneXPos(Lane::Middle), LevelController::GetLayerYPos(HeightLayer::Middle),
                        node->Position().z);
    node->SetPosition(place);
    // Both start alike, so SwingTo(0) only sets his rotation; from a previous offset of zero it
    // would add a drop of a whole rope's length.
    RopeOffset = PreviousRopeOffset = -Up * RopeLength;
    SwingTo(0);
    Runner().SetBool(HangId, true);
    if (RopeObject) {
        RopeObject->SetActive(true);
        RopeObject->SetPlace(place, NoRotation);
        RopeObject->SetLocalScale({1, RopeLength, 1});
    }
    BalloonX = 0;
    BalloonPosition = place + Up * RopeLength;
    if (Balloon) {
        BalloonPosition.y += Balloon->LocalScale().y / 2;
        Balloon->SetActive(true);
        Balloon->SetPosition(BalloonPosition);
    }
    // OnDisable needs standingAngles unchanged, while HangEulerAngles goes on turning.
    if (const Node* visuals = Runner().Visuals.Get()) HangEulerAngles = standingAngles = visuals->LocalAngles();
    BeginSwing();
}

void RopeSwing::OnDisable() {
    for (const Ref<Node>& part : {Balloon, RopeObject})
        if (part) part->SetActive(false);
    if (RopeLength <= 0 || PreviousRopeOffset == Vector3(0)) return;  // he never hung there
    // Zero marks him as not hanging, so a second OnDisable leaves his rotation and visuals alone.
    PreviousRopeOffset = Vector3(0);
    node->SetLocalRotation(NoRotation);
    Runner().SetBool(HangId, false);
    if (Node* visuals = Runner().Visuals.Get()) visuals->SetLocalAngles(standingAngles);
}

// ---------------------------------------------------------------------------------------------------- what happens to him

void RopeSwing::MoveRight(float swipeLength) {
    Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::CountSwipeRight, 1);
    Swipe(1, swipeLength);
}

void RopeSwing::MoveLeft(float swipeLength) {
    Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::CountSwipeLeft, 1);
    Swipe(-1, swipeLength);
}

void RopeSwing::SetMovementState(MovementState next) {
    if (next == state) return;
    state = next;
    if (next == MovementState::Dead) PlayDeathAnim();
}

void RopeSwing::HeadOnCollision(LaneObject& obstacle) {
    ApplyCollisionPush(obstacle);
    Runner().HeadOnCollision(obstacle);
}

void RopeSwing::SideCollision(LaneObject& obstacle) {
    ApplyCollisionPush(obstacle);
    Runner().SideCollision();
}

float RopeSwing::DirectionFrom(const LaneObject& obstacle) const {
    const float aside = node->Position().x - obstacle.GetCenterPosition().x;
    if (aside == 0) return Random::Int(0, 2) == 0 ? -1 : 1;
    return aside < 0 ? -1 : 1;
}

// ---------------------------------------------------------------------------------------------------- the frame

void RopeSwing::OnUpdate() {
    MovementController::OnUpdate();
    const double now = Time::Now();
    if (now >= NextHangRotationFlipTime) {
        HangRotationTarget = -HangRotationTarget;
        NextHangRotationFlipTime = now + HangRotationChangeInterval.GetRandom();
    }
    // The turn slows down and reverses smoothly: from 10 to -10, at 10 more each second, takes 2
    // seconds.
    HangRotationSpeed = MoveTowards(HangRotationSpeed, HangRotationTarget, HangRotationAcceleration * Time::Delta());
    HangEulerAngles.y += HangRotationSpeed * Time::Delta();
    if (Node* visuals = Runner().Visuals.Get()) visuals->SetLocalAngles(HangEulerAngles);
}

void RopeSwing::OnLateUpdate() {
    MovementController::OnLateUpdate();
    // Read after the base has moved him, or the balloon would trail by a frame.
    BalloonPosition.z = node->Position().z;
    if (Balloon) Balloon->SetPosition(BalloonPosition);
}

void RopeSwing::SwingTo(float angle) {
    if (RopeLength <= 0) return;
    // With a rope of 5, going from 0 to 0.5 radians takes the offset from (0, -5, 0) to about
    // (2.4, -4.39, 0): Movement gains 2.4 sideways and 0.61 upwards.
    RopeOffset = RopeLength * Vector3(std::sin(angle), -std::cos(angle), 0);
    Movement += RopeOffset - PreviousRopeOffset;
    PreviousRopeOffset = RopeOffset;
    node->SetLocalRotation(LookRotation(Forward, RopeOffset / RopeLength));
}

void RopeSwing::MoveBalloonTo(float x) {
    // Going from 1 to 1.25 moves him and the balloon by the same 0.25, so the rope keeps its
    // angle.
    Movement.x += x - BalloonX;
    BalloonPosition.x += x - BalloonX;
    BalloonX = x;
}

void RopeSwing::Spin(float degreesPerSecond, float target) {
    HangRotationSpeed = degreesPerSecond;
    HangRotationTarget = target;
    // A new interval, or a flip already due would turn him back at once.
    NextHangRotationFlipTime = Time::Now() + HangRotationChangeInterval.GetRandom();
}

void RopeSwing::SpinAfterPush(float direction) {
    // Direction alone decides the sign, whichever way he turned before. From a target of 10,
    // direction -1 spins him at -100, and he eases back towards -10.
    const float target = direction * std::abs(HangRotationTarget);
    Spin(10 * target, target);
}

}  // namespace game
