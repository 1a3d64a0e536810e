/*
 * Hands the finished view of the active camera to the shaders in each frame, then lets the
 * background follow and the loader do its last step. It also starts the shader warmup and blanks
 * the camera on request.
 */
#include "game/render/ViewMatrixSetter.h"

#include "engine/graphics/ShaderValues.h"
#include "game/app/LevelService.h"
#include "game/app/MainBase.h"
#include "game/foundation/resources/ResLoad.h"
#include "game/render/ShaderWarmup.h"

namespace game {

RoutineHandle ViewMatrixSetter::StartShaderWarmup() {
    if (!ResLoad::instance) return {};
    return ownRoutines.Start(ShaderWarmup::Warm(AssetAs<ShaderWarmup>(ResLoad::instance->ShaderWarmup)));
}

void ViewMatrixSetter::StopCameras() {
    if (!MainBase::ActiveCamera) return;
    MainBase::ActiveCamera->layers = 0;
    MainBase::ActiveCamera->background = {0, 0, 0, 1};
}

void ViewMatrixSetter::OnLateUpdate() {
    static const PropertyId viewMatrixId{"_ViewMatrixNoTranslate"};

    if (const Camera* camera = MainBase::ActiveCamera.Get()) {
        // Shifting the world by the camera's z cancels that part of the view: with the camera at z
        // 100, a point at z 5 is treated as if at 105.
        Vector3 alongZ{0, 0, camera->node->Position().z};
        ShaderValues::Global().SetMatrix(viewMatrixId, glm::translate(camera->WorldToCamera(), alongZ));
        if (LevelService::Get().IsInitialized()) LevelService::Get().BackgroundFollow();
    }
    // Outside the check for a camera, so that loading goes on without one.
    if (ResLoadBase::_instance) ResLoadBase::_instance->LastUpdate();
}

}  // namespace game
