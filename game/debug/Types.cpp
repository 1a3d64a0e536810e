/*
 * Makes the debug components known to the engine by name and puts the debug service in place. Both
 * happen in one call, which must come before content that names these components is read.
 */
#include "game/debug/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/debug/DebugForCore.h"
#include "game/debug/DebugWindow.h"
#include "game/debug/ProtoDev_Info.h"
#include "game/debug/RenderTimeCollector.h"
#include "game/debug/gizmos/CircleGizmo.h"
#include "game/debug/gizmos/LightingValueSetterGizmo.h"
#include "game/debug/gizmos/MeshBoundsGizmo.h"
#include "game/debug/gizmos/MeshGizmo.h"
#include "game/debug/gizmos/MeshNormalGizmo.h"
#include "game/debug/gizmos/PathDrawer.h"
#include "game/debug/preview/ModelPreviewSceneController.h"

namespace game {

void RegisterDebugTypes() {
    // The text is what a component is found by, so renaming a class must not change it while
    // content still uses the old one.
    ComponentType::Register<DebugWindow>("DebugWindow");
    ComponentType::Register<RenderTimeCollector>("RenderTimeCollector");
    ComponentType::Register<ModelPreviewSceneController>("ModelPreviewSceneController");
    ComponentType::Register<ProtoDev_Info>("ProtoDev_Info");
    ComponentType::Register<PathDrawer>("PathDrawer");
    ComponentType::Register<MeshBoundsGizmo>("MeshBoundsGizmo");
    ComponentType::Register<MeshGizmo>("MeshGizmo");
    ComponentType::Register<MeshNormalGizmo>("MeshNormalGizmo");
    ComponentType::Register<CircleGizmo>("CircleGizmo");
    ComponentType::Register<LightingValueSetterGizmo>("LightingValueSetterGizmo");

    // Static, because DebugService::Use is handed its address: a local object would be gone once
    // this returns. A second call would hand over the same object.
    static DebugForCore debug;
    DebugService::Use(&debug);
}

}  // namespace game
