#include "engine/graphics/MeshRenderer.h"

#include "engine/graphics/DrawList.h"
#include "engine/scene/Node.h"

namespace engine {

Bounds MeshRenderer::WorldBounds() const {
    if (!mesh) return {node->Position(), node->Position()};
    const Matrix& place = node->ToWorld();
    const Bounds& own = ownBounds ? *ownBounds : mesh->GetBounds();
    if (seenMoves != node->Moves() || !(seenBounds == own)) {
        seenBounds = own;
        seenMoves = node->Moves();
        world = Moved(seenBounds, place);
    }
    return world;
}

void MeshRenderer::Draw(DrawList& list) {
    if (!mesh) return;
    Vector3 center = WorldBounds().Center();
    Mesh& shown = farMesh && glm::distance(center, list.Eye()) > farFrom ? *farMesh : *mesh;
    if (!shown.VertexCount()) return;
    for (int part = 0; part < shown.PartCount(); part++)
        list.AddMesh(shown, part, *SharedMaterial(part), node->ToWorld(), center);
}

}  // namespace engine
