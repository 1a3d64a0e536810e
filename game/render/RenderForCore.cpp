/*
 * Passes the requests of the application core on to the camera rig and to CurveController. Only
 * the shader warmup runs here, on a scheduler of its own.
 */
#include "game/render/RenderForCore.h"

#include "game/render/CurveController.h"
#include "game/render/ShaderWarmup.h"
#include "game/render/camera/CameraController.h"
#include "game/resources/ResLoad.h"

namespace game {

RoutineHandle RenderForCore::StartShaderWarmup() {
    // Without the loader or its list nothing is started, and the caller gets an empty handle.
    auto list = ResLoad::instance ? AssetAs<ShaderWarmup>(ResLoad::instance->ShaderWarmup) : nullptr;
    return list ? ownRoutines.Start(list->WarmupRoutine()) : RoutineHandle();
}

void RenderForCore::EnableMenuCameras() {
    rig.EnableMenuCameras();
}

void RenderForCore::ActivateMetaSurfaceCamera() {
    rig.ActivateMetaSurfaceCamera();
}

bool RenderForCore::HasCurveController() const {
    return static_cast<bool>(CurveController::Instance);
}

void RenderForCore::ResetCurve() {
    CurveController::Reset();
}

void RenderForCore::SetEditorEditModeKeyword(bool on) {
    CurveController::SetEditorEditModeKeyword(on);
}

void RenderForCore::StopCameras() {
    rig.SetEnabled(false);
    rig.StopRoutines();
    // With no layers the camera draws nothing of the scene, and its background is black with alpha
    // 0.
    rig.mainCamera->layers = 0;
    rig.mainCamera->background = {0, 0, 0, 0};
    rig.mainCamera->viewport = {{0, 0}, {1, 1}};
}

}  // namespace game
