// MeshRenderer: shows a mesh at its node. All that share mesh and material are drawn in one call.
#pragma once

#include <optional>

#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"

namespace engine {

class MeshRenderer final : public Renderer {
public:
    std::shared_ptr<Mesh> mesh;  // none, or one without corners, shows nothing
    // A simpler one of the same size, for cameras that are further away than that.
    std::shared_ptr<Mesh> farMesh;
    float farFrom = 0;
    FIELDS_OF(Renderer, mesh, farMesh, farFrom)
    // Takes the place of the mesh's bounds, below its node.
    std::optional<Bounds> ownBounds;

    // For long meshes: what they consist of, in the order of their triangles. What the camera doesn't see of it at the
    // beginning and at the end isn't drawn.
    struct Section {
        uint32_t end = 0;  // in the triangles
        Bounds bounds;     // in the mesh
    };
    std::vector<Section> sections;

    Bounds WorldBounds() const override;

protected:
    void Draw(DrawList& list) override;

private:
    // From the first section that the camera sees to the last; empty when it sees none.
    MeshData::Part SeenSections() const;

    // The bounds as long as nothing moved.
    mutable Bounds world, seenBounds;
    mutable uint32_t seenMoves = ~0u;
};

}  // namespace engine
