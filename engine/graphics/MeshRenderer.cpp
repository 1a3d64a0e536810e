/*
 * Picks what a camera gets of a mesh: the near or far one, whole or cut to the run of visible
 * sections, and adds its parts to the draw list. World bounds are kept between calls and worked
 * out anew when the node moved or the mesh's own bounds changed.
 */
#include "engine/graphics/MeshRenderer.h"

#include <algorithm>

#include "engine/graphics/CameraPass.h"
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

MeshData::Part MeshRenderer::SeenSections() const {
    const bool bends = Bends();
    auto isSeen = [&](const Section& section) { return CameraPass::Sees(Moved(section.bounds, node->ToWorld()), bends); };
    const auto first = std::ranges::find_if(sections, isSeen);
    if (first == sections.end()) return {};
    const auto last = std::find_if(sections.rbegin(), sections.rend(), isSeen);
    // A section stores just its end, so it begins where the one before ends. With ends 300, 600,
    // 900 and only the second seen: begin 300, count 300.
    const uint32_t begin = first == sections.begin() ? 0 : std::prev(first)->end;
    return {begin, last->end - begin};
}

void MeshRenderer::Draw(DrawList& list) {
    if (!mesh) return;
    Vector3 center = WorldBounds().Center();
    Mesh& shown = farMesh && glm::distance(center, list.Eye()) > farFrom ? *farMesh : *mesh;
    if (!shown.VertexCount()) return;
    // Sections count the near mesh's triangles and mean nothing in the far one.
    const bool isWhole = sections.empty() || &shown != mesh.get();
    const MeshData::Part seen = isWhole ? MeshData::Part{} : SeenSections();
    // An empty range stands for the whole part in Mesh::DrawPart, so seeing nothing has to stop
    // here.
    if (!isWhole && !seen.count) return;
    for (int part = 0; part < shown.PartCount(); part++)
        list.AddMesh(shown, part, *SharedMaterial(part), node->ToWorld(), center, seen);
}

}  // namespace engine
