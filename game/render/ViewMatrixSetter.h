// ViewMatrixSetter: what has to happen once the view of the frame stands fast.
//
// It gives the shaders "_ViewMatrixNoTranslate", the view as if the camera stood at z 0, lets the level's background
// follow, and starts what was asked for of the bundles. Nothing is ever loaded without it, and two would load at double
// speed: there is exactly one, beside the main object. So it also answers what the application core asks of the renderer.
#pragma once

#include "engine/scene/Component.h"
#include "game/app/RenderService.h"

namespace game {

class ViewMatrixSetter final : public Component, public RenderService {
public:
    RoutineHandle StartShaderWarmup() override;
    void StopCameras() override;

    void OnCreate() override { RenderService::Use(this); }
    void OnLateUpdate() override;
    void OnDestroy() override { RenderService::Use(nullptr); }

private:
    RoutineScheduler ownRoutines;
};

}  // namespace game
