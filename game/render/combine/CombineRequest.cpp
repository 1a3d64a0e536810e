#include "game/render/combine/CombineRequest.h"

#include <algorithm>

namespace game {

bool CombineRequest::AddMesh(const std::shared_ptr<Mesh>& mesh, const std::shared_ptr<Material>& material, const Matrix& place) {
    return material && GetOrCreateGroup(material).Add(mesh, place);
}

bool CombineRequest::AddRenderer(MeshRenderer& renderer) {
    return GetOrCreateGroup(renderer.SharedMaterial()).Add(renderer);
}

MaterialCombineGroup& CombineRequest::GetOrCreateGroup(const std::shared_ptr<Material>& material) {
    auto group = std::ranges::find_if(
        listGroups, [&](const MaterialCombineGroup& other) { return other.Material == material && !other.FirstOneIsParent; });
    return group == listGroups.end() ? listGroups.emplace_back(Parent.Get(), material) : *group;
}

void CombineRequest::MarkDone() {
    SetFlag(CombineFlags::Done, true);
    meshCombiner = nullptr;
    listGroups.clear();
}

}  // namespace game
