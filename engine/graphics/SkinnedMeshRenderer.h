// SkinnedMeshRenderer: shows a mesh that bones pull along.
#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"

namespace engine {

class SkinnedMeshRenderer final : public Renderer {
public:
    std::shared_ptr<Mesh> mesh;
    std::vector<Ref<Node>> bones;  // in the order of the mesh's bones
    Ref<Node> rootBone;            // the local bounds go with it; none: with the renderer's node
    Bounds localBounds;            // of size 0: those of the mesh, half as much again
    FIELDS_OF(Renderer, mesh, bones, rootBone, localBounds)

    Bounds WorldBounds() const override;

protected:
    void Draw(DrawList& list) override;

private:
    void Pose();

    std::vector<Matrix> places;   // from the mesh at rest to the world, by bone
    std::shared_ptr<Mesh> posed;  // as the bones pull it, in the world
    std::weak_ptr<Mesh> source;   // what it was made of
};

}  // namespace engine
