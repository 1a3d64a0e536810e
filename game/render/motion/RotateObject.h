// RotateObject: spins its node, or stops a turn that something else gives it at an exact angle.
#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

class RotateObject final : public Component {
public:
    bool continuousRotation = false;  // spins
    float speed = 20;                 // degrees a second
    Vector3 axis = Up;                // its own
    float stopAfterDegrees = -1;      // without spinning: takes back what goes beyond, once
    FIELDS(continuousRotation, speed, axis, stopAfterDegrees)

    void OnCreate() override;
    void OnUpdate() override;

private:
    void StopTurn();

    Quaternion lastRotation = NoRotation;
    float turned = 0;  // degrees
    bool isDone = false;
};

}  // namespace game
