/*
 * Moves the shaken child from one random target to the next, with place and tilt each on a
 * progress of its own from 0 to 1. While time is left, a finished progress draws a new target.
 * When the time is up, stopShake makes the rest pose the target, and the same update code leads
 * back to it.
 */
#include "game/render/camera/cameraShake.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"

namespace game {

void cameraShake::OnStart() {
    shaken = node->Child(0);
    if (!shaken) return;
    restPosition = targetPosition = shaken->LocalPosition();
    restRotation = targetRotation = shaken->LocalRotation();
}

void cameraShake::shakeCamera(float time, float amount, float speed, float rotationSpeed, bool rotate) {
    ShakeTime = time;
    ShakeAmount = amount;
    ShakeSpeed = speed;
    ShakeSpeedRotation = rotationSpeed;
    shakeCamera(rotate);
}

void cameraShake::shakeCamera(bool rotate) {
    elapsed = 0;
    if (rotate) ChooseTilt();
    ChoosePlace();
}

void cameraShake::ChoosePlace() {
    targetPosition = Random::InSphere() * ShakeAmount;
    positionProgress = 0;
}

void cameraShake::ChooseTilt() {
    const float x = Random::Float(-0.2f, 0.2f);
    // It starts from the rest rotation, so tilts never add up from one to the next.
    targetRotation = restRotation * FromAngles({x, 0, Random::Float(-1, 1)});
    rotationProgress = 0;
}

void cameraShake::stopShake() {
    // At 0.5 a second the way back takes two seconds; the tilt keeps its own speed.
    constexpr float ReturnSpeed = 0.5f;

    ShakeSpeed = ReturnSpeed;
    targetPosition = restPosition;
    targetRotation = restRotation;
    positionProgress = rotationProgress = 0;
}

bool cameraShake::GoesOn() const {
    // Looks one frame ahead, as `elapsed` grows only later in the update: with a ShakeTime of 2,
    // 1.99 elapsed and a frame of 0.02, no new target is drawn.
    return ShakeTime > elapsed + Time::Delta();
}

void cameraShake::OnUpdate() {
    if (!shaken) return;
    if (positionProgress < 1) {
        positionProgress += Time::Delta() * ShakeSpeed;
        // It blends from the current place, not from where the move began: steps of 0.1 cover 10
        // percent, then 20 percent of the rest, 28 in all.
        shaken->SetLocalPosition(Lerp(shaken->LocalPosition(), targetPosition, positionProgress));
        if (positionProgress >= 1 && GoesOn()) ChoosePlace();
    }
    if (rotationProgress < 1) {
        rotationProgress += Time::Delta() * ShakeSpeedRotation;
        shaken->SetLocalRotation(Slerp(shaken->LocalRotation(), targetRotation, rotationProgress));
        if (rotationProgress >= 1 && GoesOn()) ChooseTilt();
    }
    if (elapsed >= ShakeTime) return;
    elapsed += Time::Delta();
    if (elapsed >= ShakeTime) stopShake();
}

}  // namespace game
