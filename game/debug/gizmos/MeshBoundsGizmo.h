// MeshBoundsGizmo: draws the box around its mesh, as it was when it was first drawn.
#pragma once

#include "engine/core/Bounds.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class MeshBoundsGizmo final : public Component {
public:
    bool getFromMeshFilter = false;  // the mesh's own box, which turns with it; else the renderer's in the world
    FIELDS(getFromMeshFilter)

    Vector3 center{0}, size{0};
    float volume = 0;

    void OnLateUpdate() override;

private:
    void ReadBounds();

    bool initDone = false, gotBounds = false;
    Bounds bounds;
};

}  // namespace game
