/*
 * Enters the shape for queries when enabled, takes it out when disabled, and enters it anew after
 * a change.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/Physics.h"

namespace engine {

void Collider::SetCenter(const Vector3& value) {
    center = value;
    Reshape();
}

void Collider::OnEnable() {
    node->WatchMoves(true);
    Physics::Place(*this);
}

void Collider::OnDisable() {
    Physics::Remove(*this);
}

void Collider::Reshape() {
    // While it is off nothing is entered; OnEnable reads the shape afresh.
    if (link) Physics::Place(*this);
}

}  // namespace engine
