// cameraShake: shakes the first child of its node to random places around its parent, and brings it back to rest.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class cameraShake final : public Component {
public:
    float ShakeTime = 2;           // seconds
    float ShakeAmount = 3;         // units
    float ShakeSpeed = 2;          // places a second
    float ShakeSpeedRotation = 2;  // tilts a second
    FIELDS(ShakeTime, ShakeAmount, ShakeSpeed, ShakeSpeedRotation)

    // With `rotate` it tilts too.
    void shakeCamera(bool rotate);
    void shakeCamera(float time, float amount, float speed, float rotationSpeed, bool rotate);
    void stopShake();

    void OnStart() override;
    void OnUpdate() override;

private:
    void ChoosePlace();
    void ChooseTilt();
    bool GoesOn() const;

    Ref<Node> shaken;
    Vector3 restPosition{0}, targetPosition{0};
    Quaternion restRotation = NoRotation, targetRotation = NoRotation;
    float positionProgress = 1, rotationProgress = 1;  // 1: at the target
    float elapsed = 0;                                 // seconds of the shake
};

}  // namespace game
