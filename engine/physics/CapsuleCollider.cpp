/*
 * Describes a capsule as a line along one axis with a radius around it.
 */
#include "engine/physics/CapsuleCollider.h"

namespace engine {

void CapsuleCollider::SetRadius(float value) {
    radius = value;
    Reshape();
}

void CapsuleCollider::SetHeight(float value) {
    height = value;
    Reshape();
}

void CapsuleCollider::SetAxis(Direction value) {
    axis = value;
    Reshape();
}

Solid CapsuleCollider::InWorld() const {
    int along = static_cast<int>(axis);
    Vector3 scale = glm::abs(node->Scale());
    // Stays round under uneven scale: the larger of the two scales across the axis counts.
    float thickness = std::abs(radius) * std::max(scale[(along + 1) % 3], scale[(along + 2) % 3]);
    Vector3 half{0};
    // The round ends are part of the height: height 2 with radius 0.5 leaves 0.5. Too short a
    // capsule becomes a sphere.
    half[along] = std::max(std::abs(height) * scale[along] * 0.5f - thickness, 0.0f);
    return {.center = node->PointToWorld(Center()), .axes = glm::mat3_cast(node->Rotation()), .half = half, .radius = thickness};
}

}  // namespace engine
