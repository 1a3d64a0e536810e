/*
 * Publishes the node's world position, moved 0.01 along z, to all shaders in each late update.
 */
#include "game/render/camera/ViewPoint.h"

#include "engine/graphics/ShaderValues.h"

namespace game {

void ViewPoint::OnLateUpdate() {
    static const PropertyId viewPointId{"_ViewPoint"};

    ShaderValues::Global().SetVector(viewPointId, Vector4(node->Position() + Vector3(0, 0, 0.01f), 0));
}

}  // namespace game
