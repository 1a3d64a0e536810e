// MeshGizmo: the edges of a mesh at its node, whether or not anything is drawn there.
#pragma once

#include <memory>

#include "engine/graphics/Mesh.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class MeshGizmo final : public Component {
public:
    Color drawColor;
    std::shared_ptr<Mesh> mesh;
    FIELDS(drawColor, mesh)

    void OnLateUpdate() override;
};

}  // namespace game
