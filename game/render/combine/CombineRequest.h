// CombineRequest: meshes that are to be drawn as one, or as few as possible: one for each material that they wear.
//
//     auto request = std::make_shared<CombineRequest>(block.node);
//     request->AddMesh(mesh, material, place);  // what has no node of its own
//     combiner.CombineMeshes(request);          // and all that is shown below the parent
//     ...
//     if (request->IsDone()) ...                // frames later: the results stand below the parent, in the place of the others
#pragma once

#include <memory>
#include <vector>

#include "game/render/combine/MaterialCombineGroup.h"

namespace game {

class CombineRequest {
public:
    explicit CombineRequest(Node* parent) : Parent(parent) {}

    Ref<Node> Parent;
    bool IncludeInactiveMeshes = false;

    // The place is that below the parent. False when there is nothing that can be combined: see MaterialCombineGroup.
    bool AddMesh(const std::shared_ptr<Mesh>& mesh, const std::shared_ptr<Material>& material, const Matrix& place);
    bool AddRenderer(MeshRenderer& renderer);
    std::vector<MaterialCombineGroup> listGroups;  // empty again at the end

    bool IsDone() const { return Done; }
    bool Done = false;  // however it ended

private:
    MaterialCombineGroup& GetOrCreateGroup(const std::shared_ptr<Material>& material);
};

}  // namespace game
