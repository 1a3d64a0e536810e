/*
 * Turns centre, radius and node scale into a ball in the world.
 */
#include "engine/physics/SphereCollider.h"

namespace engine {

void SphereCollider::SetRadius(float value) {
    radius = value;
    Reshape();
}

Solid SphereCollider::InWorld() const {
    Vector3 scale = glm::abs(node->Scale());
    // Radius 0.5 with scale (1, -3, 2) gives 1.5.
    return {.center = node->PointToWorld(Center()), .radius = std::abs(radius) * std::max({scale.x, scale.y, scale.z})};
}

}  // namespace engine
