/*
 * Swings the runner on his rope like a pendulum whose speed lives on from frame to frame. Swipes
 * and collisions only change SwingSpeed; OnUpdate turns it into an angle, hands that to SwingTo,
 * and then lets Slow take gravity and braking into the speed for the next frame. The balloon moves
 * toward its own target in the same update.
 */
#include "game/runner/modes/SideSwingController.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "game/track/objects/LaneObject.h"

namespace game {

void SideSwingController::OnCreate() {
    MovementController::OnCreate();
    ModeSettings = MySettings;
    RopeLength = MySettings->RopeLength;
    HangRotationAcceleration = MySettings->HangRotationAcceleration;
    HangRotationChangeInterval = MySettings->HangRotationChangeInterval;
    BalloonMovementChangeInterval = MySettings->BalloonMovementChangeInterval;
}

void SideSwingController::BeginSwing() {
    SwingAngle = SwingSpeed = BalloonSpeed = 0;
    BalloonTargetX = Random::Float(-3, 3);
}

void SideSwingController::Swipe(float direction, float length) {
    // This adds to the speed he has, so a swipe against the swing slows him. By the default
    // settings 100 pixels give 100 / 200 * 10 = 5 units a second.
    SwingSpeed += direction * std::clamp(length / MySettings->MaxSwipeThreshold, 0.0f, 1.0f) * MySettings->SwingStartSpeed;
    SpinAfterPush(direction);
}

// The nearer he was to its middle, the harder.
void SideSwingController::ApplyCollisionPush(LaneObject& obstacle) {
    const float width = obstacle.MyCollider ? obstacle.MyCollider->WorldBounds().Size().x : 0;
    const float aside = std::abs(node->Position().x - obstacle.GetCenterPosition().x);
    // An obstacle 2 wide, hit 0.5 from its middle, gives (1 - 0.25) * 15 = 11.25; without a
    // collider the push is 0.
    const float push = width > 0 ? std::max(1 - aside / width, 0.0f) * MySettings->CollisionPush : 0;
    // The old speed keeps its size but takes the new direction.
    SwingSpeed = DirectionFrom(obstacle) * (push + std::abs(SwingSpeed));
    Spin(SwingSpeed * MySettings->CollisionPush * 2, SwingSpeed);
}

void SideSwingController::PickBalloonTarget() {
    const float before = BalloonTargetX;
    while (std::abs(BalloonTargetX - before) <= 0.001f) BalloonTargetX = 3 * static_cast<float>(Random::Int(-1, 2));
    NextBalloonChangeTime = Time::Now() + BalloonMovementChangeInterval.GetRandom();
}

void SideSwingController::OnUpdate() {
    RopeSwing::OnUpdate();
    if (IsDead() || RopeLength <= 0) return;
    const SideSwingSettings& settings = *MySettings;
    if (Time::Now() >= NextBalloonChangeTime) PickBalloonTarget();
    BalloonSpeed = MoveTowards(BalloonSpeed, settings.BalloonTargetSpeed, settings.BalloonAcceleration * Time::Delta());
    MoveBalloonTo(MoveTowards(BalloonX, BalloonTargetX, BalloonSpeed * Time::Delta()));
    // Speed along the arc over the rope's length gives radians a second; hence the return above
    // for a rope of 0.
    SwingAngle += SwingSpeed / RopeLength * Time::Delta();
    SwingTo(SwingAngle);
    Slow();
}

void SideSwingController::Slow() {
    const SideSwingSettings& settings = *MySettings;
    SwingSpeed -= settings.Gravity * RopeOffset.x / RopeLength * Time::Delta();
    const bool goesOut = (SwingSpeed >= 0) == (SwingAngle >= 0);
    if (!goesOut) return;
    const float reach = std::abs(RopeOffset.x);
    const float speed = std::max(std::abs(SwingSpeed) - (reach + settings.DampeningFactor) * Time::Delta(), 0.0f);
    const float brake = std::clamp((reach / RopeLength - settings.HardDampeningThreshold.MinValue) /
                                       std::max(1 - settings.HardDampeningThreshold.MaxValue, 0.001f),
                                   0.0f, 1.0f);
    // At 0.6 of the rope brake is 0.1 / 0.2 = 0.5, which halves the speed in a 60th of a second at
    // whatever frame rate.
    SwingSpeed = (SwingSpeed < 0 ? -1.0f : 1.0f) * std::pow(1 - brake, 60 * Time::Delta()) * speed;
}

}  // namespace game
