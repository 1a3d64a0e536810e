#include "game/debug/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/debug/DebugAdapter.h"
#include "game/debug/DebugWindow.h"

namespace game {

void RegisterDebugTypes() {
    ComponentType::Register<DebugWindow>("DebugWindow");

    static DebugAdapter adapter;
    DebugService::Use(&adapter);
}

}  // namespace game
