/*
 * A box collider whose size is changed through SetSize, so that queries learn of the new shape.
 */
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

class BoxCollider final : public Collider {
public:
    // Without the node's scale.
    const Vector3& Size() const { return size; }
    void SetSize(const Vector3& value);

    Solid InWorld() const override;

    FIELDS_OF(Collider, size)

private:
    Vector3 size{1};
};

}  // namespace engine
