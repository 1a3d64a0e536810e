#pragma once

#include "engine/physics/Collider.h"

namespace engine {

// An uneven scale makes no egg of it: the largest axis counts.
class SphereCollider final : public Collider {
public:
    float Radius() const { return radius; }
    void SetRadius(float value);

    Solid InWorld() const override;

    FIELDS_OF(Collider, radius)

private:
    float radius = 0.5f;
};

}  // namespace engine
