// MaterialCombineGroup: meshes that wear the same material, and the few that become of them.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

// A mesh, as it stands below the group's parent.
struct CombinedObjectData {
    std::shared_ptr<engine::Mesh> Mesh;
    Matrix place{1};
    Ref<engine::MeshRenderer> MeshRenderer;  // that shows it until then; none for what has no node

    std::shared_ptr<const MeshData> data;  // a copy for the worker
    bool IsReadable() const { return data && !data->triangles.empty(); }
};

class MaterialCombineGroup {
public:
    MaterialCombineGroup(Node* parent, std::shared_ptr<engine::Material> material)
        : Material(std::move(material)), ParentTransform(parent) {}

    std::shared_ptr<engine::Material> Material;
    Ref<Node> ParentTransform;      // of the results
    bool FirstOneIsParent = false;  // they move with it: nothing else joins the group

    // False when there is nothing to add. A mesh of several parts is refused too: it may wear a material on each.
    bool Add(const std::shared_ptr<engine::Mesh>& mesh, const Matrix& place, engine::MeshRenderer* renderer = nullptr);
    bool Add(engine::MeshRenderer& renderer);
    std::vector<CombinedObjectData> ListObjectDatas;

    // Makes the results of the copies. Any thread, while nobody else uses the group.
    void Combine();
    std::vector<MeshData> ListOutput;
};

}  // namespace game
