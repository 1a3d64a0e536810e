// RuntimeStaticBatchingForChildren: draws the children of its node together, as soon as the scene's data asks for it. From then
// on they move only with the node.
#pragma once

#include "game/render/combine/MeshCombiner.h"

namespace game {

class RuntimeStaticBatchingForChildren final : public MeshCombiner {
public:
    OPERATIONS(StaticBatchObjects, StaticBatchObjectsAdvanced)

    // Of a child its first child, or itself when it has none.
    void StaticBatchObjects();
    // The same, but a child with a RuntimeStaticBatchGroup has its say.
    void StaticBatchObjectsAdvanced();

    void HandleMeshRenderer(MeshRenderer&, CombineRequest&) const override {}  // no others

private:
    void Batch(const std::vector<Node*>& objects);
};

}  // namespace game
