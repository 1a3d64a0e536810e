/*
 * Drags the camera sideways, against the finger.
 */
#include "game/render/camera/MissionCamera.h"

#include "game/foundation/tools/TransformExtensions.h"

namespace game {

void MissionCamera::MoveCamera(const Vector3& delta) {
    const float x = node->Position().x - delta.x;
    // Only the limit ahead counts: from x 5, a delta of -2 aims at 7 and stops at a RightLimit of
    // 6.
    TransformExtensions::SetPositionX(node, delta.x < 0 ? std::min(x, RightLimit) : std::max(x, LeftLimit));
}

}  // namespace game
