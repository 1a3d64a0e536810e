#include "game/data/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/data/DataHandler.h"
#include "game/data/MissionFixes.h"
#include "game/data/MissionObject.h"
#include "game/data/storage/Database.h"

namespace game {

void RegisterDataTypes() {
    // Before all that reads the player's values in the same frame.
    ComponentType::Register<Database>("Vantor.Database.Database").Order(-900);
    ComponentType::Register<DataHandler>("DataHandler").Order(-900);
    ComponentType::Register<MissionFixes>("MissionFixes");
    ComponentType::Register<MissionObject>("MissionObject");
}

}  // namespace game
