/*
 * Collects the triangles of the meshes at and below a node in world space, and finds the height of
 * the ground under a point. GroundBelow reads what the last Build stored, so a mesh moved later
 * needs another Build.
 */
#include "game/layout/NavigationSurface.h"

#include "engine/graphics/MeshRenderer.h"

namespace game {

void NavigationSurface::Build() {
    corners.clear();
    for (const MeshRenderer* renderer : node->GetAllBelow<MeshRenderer>()) {
        if (!renderer->mesh) continue;
        const MeshData& data = renderer->mesh->Data();
        for (uint32_t corner : data.triangles) corners.push_back(renderer->node->PointToWorld(data.positions[corner]));
    }
    // Starting from a corner keeps the origin out of the bounds; without triangles they shrink to
    // the node's position.
    bounds = corners.empty() ? Bounds{node->Position(), node->Position()} : Bounds{corners[0], corners[0]};
    for (const Vector3& corner : corners) bounds = {glm::min(bounds.min, corner), glm::max(bounds.max, corner)};
}

std::optional<Vector3> NavigationSurface::GroundBelow(const Vector3& point, float distance) const {
    std::optional<Vector3> ground;
    auto cross = [](Vector3 a, Vector3 b) { return a.x * b.z - a.z * b.x; };
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        const Vector3 a = corners[i] - point, b = corners[i + 1] - point, c = corners[i + 2] - point;
        // Twice the areas opposite a, b and c, seen from above. If none has the sign against their
        // sum, the point lies inside, whichever way the triangle turns; an upright triangle has
        // the sum 0.
        const float toA = cross(b, c), toB = cross(c, a), toC = cross(a, b), all = toA + toB + toC;
        if (all == 0 || toA * all < 0 || toB * all < 0 || toC * all < 0) continue;
        const float height = (a.y * toA + b.y * toB + c.y * toC) / all;  // over the point
        if (height > 0 || height < -distance) continue;
        if (!ground || point.y + height > ground->y) ground = Vector3(point.x, point.y + height, point.z);
    }
    return ground;
}

}  // namespace game
