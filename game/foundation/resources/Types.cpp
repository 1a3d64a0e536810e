/*
 * Enters the ResLoad component in the engine's registry under its name.
 */
#include "game/foundation/resources/Types.h"

#include "game/foundation/resources/ResLoad.h"

namespace game {

void RegisterResourceTypes() {
    ComponentType::Register<ResLoad>("ResLoad");
}

}  // namespace game
