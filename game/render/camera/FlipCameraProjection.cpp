/*
 * Rebuilds the mirrored projection before each cull and takes it back when disabled.
 */
#include "game/render/camera/FlipCameraProjection.h"

namespace game {

void FlipCameraProjection::OnDisable() {
    auto* camera = Get<Camera>();
    if (!camera) return;
    camera->ownProjection.reset();
    camera->turnsFronts = false;
}

void FlipCameraProjection::OnBeforeCull(Camera& camera) {
    camera.ownWorldToCamera.reset();
    // Without this reset Projection() could start from the last mirrored matrix, and a second
    // mirroring would undo the first.
    camera.ownProjection.reset();
    camera.ownProjection = glm::scale(camera.Projection(), flipAxis);
    camera.turnsFronts = flipAxis.x * flipAxis.y * flipAxis.z < 0;  // two mirrors leave them as they are
}

}  // namespace game
