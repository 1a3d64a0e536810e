/*
 * Derives the box in the world from its node; a negative size or scale counts by its amount.
 */
#include "engine/physics/BoxCollider.h"

namespace engine {

void BoxCollider::SetSize(const Vector3& value) {
    size = value;
    Reshape();
}

Solid BoxCollider::InWorld() const {
    return {.center = node->PointToWorld(Center()),
            .axes = glm::mat3_cast(node->Rotation()),
            .half = glm::abs(size * node->Scale()) * 0.5f};
}

}  // namespace engine
