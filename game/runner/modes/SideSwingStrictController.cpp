/*
 * Plays each swing as a timed routine: the angle follows from the seconds since its start, not
 * from a speed. Swipes, collisions and the balloon all go through PushSwing, which refuses while a
 * swing runs. The balloon's hop is a second routine, which OnUpdate starts when its time has come.
 */
#include "game/runner/modes/SideSwingStrictController.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"

namespace game {

namespace {

constexpr float MainAngle = 30, RecoveryAngle = 10;                               // degrees
constexpr float OutSeconds = 0.35f, BackSeconds = 0.45f, RecoverySeconds = 0.2f;  // of a swing

}  // namespace

void SideSwingStrictController::OnCreate() {
    MovementController::OnCreate();
    ModeSettings = MySettings;
    HangRotationChangeInterval = MySettings->HangRotationChangeInterval;
    BalloonMovementChangeInterval = MySettings->BalloonMovementChangeInterval;
}

void SideSwingStrictController::BeginSwing() {
    NextBalloonChangeTime = Time::Now() + BalloonMovementChangeInterval.GetRandom();
}

void SideSwingStrictController::OnDisable() {
    swing.Kill();
    balloonMove.Kill();
    RopeSwing::OnDisable();
}

void SideSwingStrictController::OnUpdate() {
    RopeSwing::OnUpdate();
    if (!IsDead() && !balloonMove.IsRunning() && Time::Now() >= NextBalloonChangeTime)
        balloonMove = ownRoutines.Start(BalloonMoveRoutine(), {.owner = this});
}

void SideSwingStrictController::PushSwing(float direction) {
    if (IsSwinging()) return;
    swing = ownRoutines.Start(SwingRoutine(direction), {.owner = this});
    SpinAfterPush(direction);
}

void SideSwingStrictController::ApplyCollisionPush(LaneObject& obstacle) {
    // Otherwise PushSwing would refuse during a swing, and the obstacle would have no effect.
    swing.Kill();
    PushSwing(DirectionFrom(obstacle));
}

Routine SideSwingStrictController::SwingRoutine(float direction) {
    const float main = direction * glm::radians(MainAngle), recovery = direction * glm::radians(RecoveryAngle);
    const double start = Time::Now();
    while (true) {
        co_await NextFrame();
        const auto seconds = static_cast<float>(Time::Now() - start);
        // Each is negative until its part begins: at 0.575 seconds back is 0.225 and rest is
        // -0.225, so the curve is read at 1.5, in the middle of the way back.
        const float back = seconds - OutSeconds, rest = back - BackSeconds;
        if (rest > RecoverySeconds) break;
        if (back <= 0)
            SwingTo(Lerp(0, main, SwingProgressCurve.At(seconds / OutSeconds)));
        else if (rest <= 0)
            SwingTo(Lerp(main, recovery, 1 - SwingProgressCurve.At(1 + back / BackSeconds)));
        else
            SwingTo(Lerp(recovery, 0, SwingProgressCurve.At(2 + rest / RecoverySeconds)));
    }
    // The last frame seldom falls right on the end, so the rest position is set outright.
    SwingTo(0);
}

// To the middle, or from there to one side. It pulls him after it.
Routine SideSwingStrictController::BalloonMoveRoutine() {
    const float from = BalloonX, to = std::abs(from) > 0.001f ? 0 : Random::Int(0, 2) == 0 ? -3.0f : 3.0f;
    while (IsSwinging()) co_await NextFrame();
    // The wait above matters, as a push during a swing would be lost. He is pushed against the
    // balloon's way: with 1 when it goes to a smaller x.
    PushSwing(to < from ? 1 : -1);
    const double start = Time::Now();
    for (float share = 0; share < 1;) {
        co_await NextFrame();
        share = std::min(static_cast<float>(Time::Now() - start) / OutSeconds, 1.0f);
        MoveBalloonTo(Lerp(from, to, share));
    }
    // Until here the old time is past, and only IsRunning keeps OnUpdate from starting a second
    // hop.
    NextBalloonChangeTime = Time::Now() + BalloonMovementChangeInterval.GetRandom();
}

}  // namespace game
