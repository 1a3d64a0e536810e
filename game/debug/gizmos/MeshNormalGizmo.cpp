#include "game/debug/gizmos/MeshNormalGizmo.h"

#include "engine/graphics/DebugLines.h"
#include "engine/graphics/MeshRenderer.h"

namespace game {

void MeshNormalGizmo::OnLateUpdate() {
    const auto* renderer = node->Get<MeshRenderer>();
    if (!renderer || !renderer->mesh) return;
    const MeshData& data = renderer->mesh->Data();
    auto line = [&](const Vector3& from, Vector3 way, const Color& color) {
        if (NormalizeNormals && way != Vector3(0)) way = glm::normalize(way);
        DebugLines::Draw(from, from + way * lineLen, color);
    };
    for (size_t triangle = 0; triangle < data.triangles.size() / 3; triangle++) {
        if (ShowOnlyTriangleIndex >= 0 && triangle != static_cast<size_t>(ShowOnlyTriangleIndex)) continue;
        std::array<Vector3, 3> corners;
        for (size_t i = 0; i < 3; i++) {
            const uint32_t corner = data.triangles[triangle * 3 + i];
            corners[i] = node->PointToWorld(data.positions[corner]);
            if (!data.normals.empty()) line(corners[i], node->VectorToWorld(data.normals[corner]), NormalColor);
            if (DrawTangents && !data.tangents.empty())
                line(corners[i], node->VectorToWorld(Vector3(data.tangents[corner])), TangentColor);
        }
        const Vector3 center = (corners[0] + corners[1] + corners[2]) / 3.0f;
        for (Vector3& corner : corners) corner = glm::mix(corner, center, MoveTowardsCenter);
        for (size_t i = 0; DrawTris && i < 3; i++) DebugLines::Draw(corners[i], corners[(i + 1) % 3], TriangleColor);
    }
}

}  // namespace game
