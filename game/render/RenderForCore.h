// RenderForCore: answers what the application core asks of the cameras, the bent world and its shaders.
#pragma once

#include "game/app/services/RenderService.h"

namespace game {

class CameraController;

class RenderForCore final : public RenderService {
public:
    explicit RenderForCore(CameraController& rig) : rig(rig) {}

    RoutineHandle StartShaderWarmup() override;
    void EnableMenuCameras() override;
    void ActivateMetaSurfaceCamera() override;
    bool HasCurveController() const override;
    void ResetCurve() override;
    void SetEditorEditModeKeyword(bool on) override;
    void StopCameras() override;

private:
    CameraController& rig;
    RoutineScheduler ownRoutines;
};

}  // namespace game
