#include "game/debug/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/debug/DebugAdapter.h"
#include "game/debug/DebugWindow.h"
#include "game/debug/RenderTimeCollector.h"

namespace game {

void RegisterDebugTypes() {
    ComponentType::Register<DebugWindow>("DebugWindow");
    ComponentType::Register<RenderTimeCollector>("RenderTimeCollector");

    static DebugAdapter adapter;
    DebugService::Use(&adapter);
}

}  // namespace game
