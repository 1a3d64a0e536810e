#include "game/debug/gizmos/MeshGizmo.h"

#include "engine/graphics/DebugLines.h"

namespace game {

void MeshGizmo::OnLateUpdate() {
    if (!mesh) return;
    const MeshData& data = mesh->Data();
    for (size_t i = 0; i < data.triangles.size(); i++) {
        const size_t next = i % 3 == 2 ? i - 2 : i + 1;
        DebugLines::Draw(node->PointToWorld(data.positions[data.triangles[i]]),
                         node->PointToWorld(data.positions[data.triangles[next]]), drawColor);
    }
}

}  // namespace game
