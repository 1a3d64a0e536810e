/*
 * Covers a share of the remaining way each frame and rests once within 0.1 units of the target.
 */
#include "game/render/motion/MoveObjectToPosition.h"

#include "engine/core/Time.h"
#include "engine/scene/Node.h"

namespace game {

void MoveObjectToPosition::OnCreate() {
    targetPoint = node->Position();
}

void MoveObjectToPosition::OnUpdate() {
    constexpr float CloseEnough = 0.1f, TurnSpeed = 10;

    if (glm::distance(node->Position(), targetPoint) <= CloseEnough) return;
    Vector3 position = Lerp(node->Position(), targetPoint, Time::Delta() * speed);
    // Leaving out the height keeps the turn level. A way of zero has no direction to face, so the
    // rotation stays.
    Vector3 way{targetPoint.x - position.x, 0, targetPoint.z - position.z};
    Quaternion facing = way == Vector3{0} ? node->Rotation() : LookRotation(way);
    node->SetPlace(position, Slerp(node->Rotation(), facing, Time::Delta() * TurnSpeed));
}

}  // namespace game
