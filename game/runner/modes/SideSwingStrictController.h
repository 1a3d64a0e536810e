// SideSwingStrictController: each swipe is one swing to that side and back, which always takes a second; meanwhile no other
// counts. The balloon hops between the middle and the outer lanes.
#pragma once

#include "game/runner/modes/RopeSwing.h"

namespace game {

class SideSwingStrictController final : public RopeSwing {
public:
    struct SideSwingStrictSettings : MovementSettings {
        float MaxSwipeThreshold = 200, SwingStartSpeed = 10, Gravity = 10, DampeningFactor = 1;  // as in the free mode
        float CollisionPush = 15;
        RangedFloat BalloonMovementChangeInterval{2, 5}, HangRotationChangeInterval{2, 5};  // seconds
        FIELDS_OF(MovementSettings, MaxSwipeThreshold, SwingStartSpeed, Gravity, DampeningFactor, CollisionPush,
                  BalloonMovementChangeInterval, HangRotationChangeInterval)
    };
    std::shared_ptr<SideSwingStrictSettings> MySettings = std::make_shared<SideSwingStrictSettings>();
    Curve SwingProgressCurve{{{0, 0}, {1, 1}, {2, 0}, {3, 1}}};  // over its three parts: out, back, and to rest
    FIELDS_OF(RopeSwing, MySettings, SwingProgressCurve)

    bool IsSwinging() const { return swing.IsRunning(); }

    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;

protected:
    void BeginSwing() override;
    void Swipe(float direction, float) override { PushSwing(direction); }
    void ApplyCollisionPush(LaneObject& obstacle) override;

private:
    void PushSwing(float direction);
    Routine SwingRoutine(float direction);
    Routine BalloonMoveRoutine();

    RoutineHandle swing, balloonMove;
};

}  // namespace game
