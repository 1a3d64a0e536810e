/*
 * Enters the TempObject component in the engine's registry under its name.
 */
#include "game/foundation/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/foundation/TempObject.h"

namespace game {

void RegisterFoundationTypes() {
    ComponentType::Register<TempObject>("TempObject");
}

}  // namespace game
