// Rotator: spins its node at an even pace.
#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

class Rotator final : public Component {
public:
    Vector3 Axis{0};            // its own; none stands still
    float RotationSpeed = 180;  // degrees a second
    FIELDS(Axis, RotationSpeed)

    void OnUpdate() override;
};

}  // namespace game
