/*
 * Reads a box once, at the first late update, then draws its twelve edges at each one and
 * refreshes center, size and volume.
 */
#include "game/debug/gizmos/MeshBoundsGizmo.h"

#include "engine/graphics/DebugLines.h"
#include "engine/graphics/MeshRenderer.h"

namespace game {

void MeshBoundsGizmo::ReadBounds() {
    // Set before the outcome is known, so a node without a mesh or renderer is not searched again.
    initDone = true;
    const auto* filter = node->Get<MeshRenderer>();
    const auto* renderer = node->Get<Renderer>();
    gotBounds = getFromMeshFilter ? filter && filter->mesh : renderer != nullptr;
    if (gotBounds) bounds = getFromMeshFilter ? filter->mesh->GetBounds() : renderer->WorldBounds();
}

void MeshBoundsGizmo::OnLateUpdate() {
    if (!initDone) ReadBounds();
    if (!gotBounds) return;
    std::array<Vector3, 8> corners;
    for (size_t i = 0; i < corners.size(); i++) {
        // The bits of i choose max or min for x, y and z: corner 5 has max x, min y and max z.
        const Vector3 corner{i & 1 ? bounds.max.x : bounds.min.x, i & 2 ? bounds.max.y : bounds.min.y,
                             i & 4 ? bounds.max.z : bounds.min.z};
        corners[i] = getFromMeshFilter ? node->PointToWorld(corner) : corner;
    }
    // Upright box around the corners, so for a turned mesh the volume exceeds that of the drawn
    // box.
    Bounds world{corners[0], corners[0]};
    for (const Vector3& corner : corners) world = {glm::min(world.min, corner), glm::max(world.max, corner)};
    center = world.Center();
    size = world.Size();
    volume = size.x * size.y * size.z;
    for (size_t i = 0; i < corners.size(); i++)
        for (size_t side : {1, 2, 4})
            if ((i & side) == 0) DebugLines::Draw(corners[i], corners[i | side]);
}

}  // namespace game
