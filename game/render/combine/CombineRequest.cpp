/*
 * Sorts meshes into one open group per material, each with its place below the parent. The
 * combiner later fills the groups with outputs, and MarkDone lets go of the source data.
 */
#include "game/render/combine/CombineRequest.h"

#include <algorithm>

namespace game {

bool CombineRequest::AddMesh(const std::shared_ptr<Mesh>& mesh, const std::shared_ptr<Material>& material, const Matrix& place) {
    // The checks come first, so a missing mesh or material creates no group; a mesh that the group
    // itself refuses can leave an empty one.
    return mesh && material && GetOrCreateGroup(material).Add(mesh, place);
}

bool CombineRequest::AddRenderer(MeshRenderer& renderer) {
    return renderer.mesh && GetOrCreateGroup(renderer.SharedMaterial()).Add(renderer);
}

void CombineRequest::AddMeshes(const Node& root) {
    // From the renderer's node to the world, then into the parent's space. The renderer itself
    // isn't handed on, so the group knows only its mesh.
    for (const MeshRenderer* renderer : root.GetAllBelow<MeshRenderer>())
        AddMesh(renderer->mesh, renderer->SharedMaterial(), Parent->ToLocal() * renderer->node->ToWorld());
}

void CombineRequest::DestroyCombinedMeshes() {
    for (MaterialCombineGroup& group : listGroups)
        for (OutputMeshHolder& output : group.ListOutput) {
            // Both references are cleared, the output's and that of the renderer which shows it.
            output.GeneratedMesh = nullptr;
            if (output.ParentTransform) output.ParentTransform->Get<MeshRenderer>()->mesh = nullptr;
        }
}

MaterialCombineGroup& CombineRequest::GetOrCreateGroup(const std::shared_ptr<Material>& material) {
    // Groups with FirstOneIsParent never take in further meshes here.
    auto group = std::ranges::find_if(
        listGroups, [&](const MaterialCombineGroup& other) { return other.Material == material && !other.FirstOneIsParent; });
    // The reference holds only until the next group is added, since the vector may then move its
    // elements.
    return group == listGroups.end() ? listGroups.emplace_back(Parent.Get(), material) : *group;
}

void CombineRequest::MarkDone() {
    SetFlag(CombineFlags::Done, true);
    meshCombiner = nullptr;
    for (MaterialCombineGroup& group : listGroups)
        for (CombinedObjectData& source : group.ListObjectDatas) source.data = nullptr;
}

}  // namespace game
