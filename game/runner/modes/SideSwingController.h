// SideSwingController: swipes push the runner like a swing: the longer, the farther. He swings back by himself, and the balloon
// drifts from lane to lane.
#pragma once

#include "game/runner/modes/RopeSwing.h"

namespace game {

class SideSwingController final : public RopeSwing {
public:
    struct SideSwingSettings : MovementSettings {
        float RopeLength = 5;
        float MaxSwipeThreshold = 200;  // pixels; longer swipes push no harder
        float SwingStartSpeed = 10;     // that such a swipe adds, units a second
        float CollisionPush = 15;       // that an obstacle adds
        float SwingDuration = 2;        // this and Dampening are older measures: the rope and what brakes him decide
        RangedFloat Dampening{1, 5};
        float Gravity = 10;
        float BalloonTargetSpeed = 1, BalloonAcceleration = 0.5f;
        RangedFloat BalloonMovementChangeInterval{2, 5};  // seconds
        float DampeningFactor = 8;                        // on the way out, units a second, and a second later
        RangedFloat HardDampeningThreshold{0.5f, 0.8f};   // from here on he is braked, beyond it stopped; share of the rope
        float HangRotationAcceleration = 10;              // degrees a second, and a second later
        RangedFloat HangRotationChangeInterval{2, 5};     // seconds
        FIELDS_OF(MovementSettings, RopeLength, MaxSwipeThreshold, SwingStartSpeed, CollisionPush, SwingDuration, Dampening,
                  Gravity, BalloonTargetSpeed, BalloonAcceleration, BalloonMovementChangeInterval, DampeningFactor,
                  HardDampeningThreshold, HangRotationAcceleration, HangRotationChangeInterval)
    };
    std::shared_ptr<SideSwingSettings> MySettings = std::make_shared<SideSwingSettings>();
    FIELDS_OF(RopeSwing, MySettings)

    void OnCreate() override;
    void OnUpdate() override;

protected:
    void BeginSwing() override;
    void Swipe(float direction, float length) override;
    void ApplyCollisionPush(LaneObject& obstacle) override;

private:
    void PickBalloonTarget();
    void Slow();  // by gravity, and by what brakes him on the way out

    float SwingAngle = 0, SwingSpeed = 0;  // radians; units a second
    float BalloonSpeed = 0, BalloonTargetX = 0;
};

}  // namespace game
