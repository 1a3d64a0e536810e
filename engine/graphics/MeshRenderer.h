// MeshRenderer: shows a mesh at its node. All that share mesh and material are drawn in one call.
#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"

namespace engine {

class MeshRenderer final : public Renderer {
public:
    std::shared_ptr<Mesh> mesh;  // none, or one without corners, shows nothing
    FIELDS_OF(Renderer, mesh)

    Bounds WorldBounds() const override;

protected:
    void Draw(DrawList& list) override;

private:
    // The bounds as long as nothing moved.
    mutable Bounds world, seenBounds;
    mutable uint32_t seenMoves = ~0u;
};

}  // namespace engine
