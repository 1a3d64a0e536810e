// RopeSwing: the runner hangs on a rope below a balloon and swings sideways, while he is carried along the track. Here is what
// SideSwingController and SideSwingStrictController share.
//
// No place asks for them. Who wants one adds it to the runner's object, and puts it in charge:
//
//     runner.ChangeActiveController(*swing, 0, true);
#pragma once

#include "game/runner/modes/MovementController.h"

namespace game {

class RopeSwing : public MovementController {
public:
    Ref<Node> Balloon, RopeObject;  // seen only while he swings
    FIELDS_OF(MovementController, Balloon, RopeObject)

    // Their settings come with the runner's object.
    void InitSettings(const GeneralConfigsAsset&) override {}
    std::shared_ptr<CurveSettings> GetCurveSettings() const override { return ModeSettings->CurveSettings; }
    void MoveRight(float swipeLength) override;
    void MoveLeft(float swipeLength) override;
    void Jump() override {}
    void Slide() override {}
    bool Hold() override { return true; }
    void Release() override {}
    void SetMovementState(MovementState next) override;
    void ForceStopAllMovement() override {}
    void HeadOnCollision(LaneObject& obstacle) override;
    void SideCollision(LaneObject& obstacle) override;

    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDisable() override;

protected:
    void ActivateController(float startDistance) override;
    virtual void BeginSwing() = 0;                          // he hangs still
    virtual void Swipe(float direction, float length) = 0;  // -1: to the left, 1: to the right
    virtual void ApplyCollisionPush(LaneObject& obstacle) = 0;

    // Away from the obstacle's middle; to any side when he is there.
    float DirectionFrom(const LaneObject& obstacle) const;
    // By an angle in radians from hanging straight down.
    void SwingTo(float angle);
    void MoveBalloonTo(float x);
    // He turns about the rope, now and then the other way.
    void Spin(float degreesPerSecond, float target);
    void SpinAfterPush(float direction);

    float RopeLength = 5;
    float HangRotationAcceleration = 10;                                                // degrees a second, and a second later
    RangedFloat HangRotationChangeInterval{2, 5}, BalloonMovementChangeInterval{2, 5};  // seconds
    Vector3 RopeOffset{0};                                                              // from the balloon to him
    float BalloonX = 0;                                                                 // from where it was at first
    double NextBalloonChangeTime = 0;

private:
    Vector3 PreviousRopeOffset{0}, BalloonPosition{0};
    Vector3 HangEulerAngles{0}, standingAngles{0};          // of what is seen of him
    float HangRotationSpeed = 10, HangRotationTarget = 10;  // degrees a second
    double NextHangRotationFlipTime = 0;
};

}  // namespace game
