/*
 * Runs the late steps of a frame in a fixed order: the shaders' view matrix, then the background,
 * then the bundles.
 */
#include "game/render/camera/ViewMatrixSetter.h"

#include "engine/graphics/ShaderValues.h"
#include "game/app/MainBase.h"
#include "game/app/services/LevelService.h"
#include "game/foundation/ResLoadBase.h"

namespace game {

void ViewMatrixSetter::PublishView(const Node& eye) const {
    static const PropertyId viewMatrixId{"_ViewMatrixNoTranslate"};

    const Vector3 position = eye.Position();
    // Only z is dropped; x, y and the rotation remain those of the active camera.
    DummyCamera->node->SetPlace({position.x, position.y, 0}, eye.Rotation());
    ShaderValues::Global().SetMatrix(viewMatrixId, DummyCamera->WorldToCamera());
}

void ViewMatrixSetter::OnLateUpdate() {
    if (const Camera* camera = MainBase::ActiveCamera.Get()) {
        if (DummyCamera) PublishView(*camera->node);
        if (LevelService::Get().IsInitialized()) LevelService::Get().BackgroundFollow();
    }
    // Outside the camera's condition, so loading goes on while no camera is active.
    if (ResLoadBase::_instance) ResLoadBase::_instance->LastUpdate();
}

}  // namespace game
