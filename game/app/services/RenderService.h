// RenderService: cameras, the bent world and its shaders.
#pragma once

#include "engine/routine/Routine.h"
#include "game/app/services/Service.h"
#include "game/foundation/Namespace.h"

namespace game {

class RenderService : public Service<RenderService> {
public:
    virtual ~RenderService() = default;

    // Compiles what a run needs.
    virtual RoutineHandle StartShaderWarmup() { return {}; }
    virtual void EnableMenuCameras() {}
    // Looks at the house of the mission area.
    virtual void ActivateMetaSurfaceCamera() {}

    // Whether the open scene has something that bends the world.
    virtual bool HasCurveController() const { return false; }
    // Straightens the world, unless the curve controller holds on to its bend.
    virtual void ResetCurve() {}
    // Draws the world flat while it is on.
    virtual void SetEditorEditModeKeyword(bool /*on*/) {}

    // The camera controller and its routines stop, and the main camera shows nothing.
    virtual void StopCameras() {}
};

}  // namespace game
