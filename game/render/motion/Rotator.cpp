/*
 * Turns the node by speed times elapsed time; a zero axis is left out, as it can't be normalized.
 */
#include "game/render/motion/Rotator.h"

#include "engine/core/Time.h"
#include "engine/scene/Node.h"

namespace game {

void Rotator::OnUpdate() {
    if (Axis == Vector3{0}) return;
    node->SetLocalRotation(node->LocalRotation() * AngleAxis(Time::Delta() * RotationSpeed, glm::normalize(Axis)));
}

}  // namespace game
