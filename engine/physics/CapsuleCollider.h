/*
 * A capsule collider whose setters each pass the change on to the queries.
 */
#pragma once

#include "engine/core/Enum.h"
#include "engine/physics/Collider.h"

namespace engine {

class CapsuleCollider final : public Collider {
public:
    // InWorld uses these values as indices into a vector, so X, Y and Z must keep this order.
    ENGINE_NESTED_ENUM(Direction, int32_t, X, Y, Z)

    float Radius() const { return radius; }
    void SetRadius(float value);
    // Along the axis, both round ends included.
    float Height() const { return height; }
    void SetHeight(float value);
    Direction Axis() const { return axis; }
    void SetAxis(Direction value);

    Solid InWorld() const override;

    FIELDS_OF(Collider, radius, height, axis)

private:
    float radius = 0.5f, height = 2;
    Direction axis = Direction::Y;
};

}  // namespace engine
