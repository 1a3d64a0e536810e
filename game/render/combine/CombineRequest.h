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

#include "engine/core/Enum.h"
#include "game/render/combine/MaterialCombineGroup.h"

namespace game {

ENGINE_ENUM(CombineFlags, int32_t, None = 0, Dummy = 1, Done = 2, IncludeInactiveMeshes = 4,
            IncludeColor = 8,  // a wish; the colours of all that has some are kept anyway
            // What becomes of the renderers that the results replace. Else they are switched off.
            KeepRenderersEnabledAfterCombine = 16, DestroyRenderersAfterCombine = 32)

class CombineRequest {
public:
    explicit CombineRequest(Node* parent) : Parent(parent) {}

    Ref<Node> Parent;

    void SetFlag(CombineFlags flag, bool on) { flags.Set(flag, on); }
    bool HasFlag(CombineFlags flag) const { return flags.Has(flag); }
    bool IsDone() const { return HasFlag(CombineFlags::Done); }  // however it ended

    // The place is that below the parent. False when there is nothing that can be combined: see MaterialCombineGroup.
    bool AddMesh(const std::shared_ptr<Mesh>& mesh, const std::shared_ptr<Material>& material, const Matrix& place);
    bool AddRenderer(MeshRenderer& renderer);
    // All that is shown below the root, as it stands there now. It stays seen itself.
    void AddMeshes(const Node& root);
    std::vector<MaterialCombineGroup> listGroups;  // at the end with the results
    // Of the results. What they stand for isn't seen again.
    void DestroyCombinedMeshes();

    // ---- for the combiner
    int Id = 0;
    MeshCombiner* meshCombiner = nullptr;  // that works on it
    int totalVertsAllGroups = 0;           // of the meshes that are combined
    void MarkDone();

private:
    MaterialCombineGroup& GetOrCreateGroup(const std::shared_ptr<Material>& material);

    Flags<CombineFlags> flags;
};

}  // namespace game
