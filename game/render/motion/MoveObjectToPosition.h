// MoveObjectToPosition: eases its node towards a point, ever more slowly, and turns it to face the way.
#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

class MoveObjectToPosition final : public Component {
public:
    float speed = 1;  // share of the way that is left, a second
    FIELDS(speed)

    // In the world. Until then it stays where it is.
    void setNewTarget(const Vector3& point) { targetPoint = point; }

    void OnCreate() override;
    void OnUpdate() override;

private:
    Vector3 targetPoint{0};
};

}  // namespace game
