// SkinnedMeshRenderer: shows a mesh that bones pull along, and that can take on other shapes.
#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"

namespace engine {

class SkinnedMeshRenderer final : public Renderer {
public:
    std::shared_ptr<Mesh> mesh;       // one that keeps its copy in memory
    std::vector<Ref<Node>> bones;     // in the order of the mesh's bones
    Ref<Node> rootBone;               // the local bounds go with it; none: with the renderer's node
    Bounds localBounds;               // of size 0: those of the mesh, half as much again
    std::vector<float> shapeWeights;  // percent of each shape of the mesh; may be below 0 and above 100
    FIELDS_OF(Renderer, mesh, bones, rootBone, localBounds, shapeWeights)

    Bounds WorldBounds() const override;
    // As the bones pulled it when it was drawn last, in the world. None before.
    const Mesh* Posed() const { return posed.get(); }

protected:
    void Draw(DrawList& list) override;

private:
    void Pose();

    std::vector<Matrix> places;   // from the mesh at rest to the world, by bone
    std::shared_ptr<Mesh> posed;  // as the bones pull it, in the world
    std::weak_ptr<Mesh> source;   // what it was made of
};

}  // namespace engine
