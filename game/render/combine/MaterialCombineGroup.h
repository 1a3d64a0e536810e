// MaterialCombineGroup: meshes that wear the same material, and the few that become of them.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "game/render/combine/MeshBoundsUtil.h"

namespace game {

class CombineRequest;
class MeshCombiner;

// A mesh, as it stands below the group's parent.
struct CombinedObjectData {
    std::shared_ptr<engine::Mesh> Mesh;
    Matrix place{1};
    Ref<engine::MeshRenderer> MeshRenderer;  // that shows it until then; none for what has no node
    Bounds bounds;                           // of the mesh itself

    std::shared_ptr<const MeshData> data;  // a copy for the worker
    bool IsReadable() const { return data && !data->triangles.empty(); }
    int VertexCount() const { return static_cast<int>(data->positions.size()); }
};

// One of the meshes that become of a group.
struct OutputMeshHolder {
    std::vector<const CombinedObjectData*> ListMeshesToCombine;
    int VertexCount = 0;
    MeshBoundsUtil::MinMaxBounds boundsCalculator;  // below the group's parent

    MeshData data;  // until it is a mesh
    std::vector<engine::MeshRenderer::Section> sections;
    std::shared_ptr<Mesh> GeneratedMesh;
    Ref<Node> ParentTransform;  // the object that shows it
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

    // Makes the results of the copies, as the request's combiner wants them. Any thread, while nobody else uses the group.
    void CombineGroup_Threaded(const CombineRequest& request);
    std::vector<OutputMeshHolder> ListOutput;

private:
    void AssignOutputs_Threaded(const MeshCombiner& combiner);
};

}  // namespace game
