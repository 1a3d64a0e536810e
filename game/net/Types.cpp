/*
 * Ties the two component classes to the type names under which ComponentType is to know them.
 */
#include "game/net/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/net/NetworkClient.h"
#include "game/net/PacketHandler.h"

namespace game {

void RegisterNetTypes() {
    ComponentType::Register<NetworkClient>("Network.NetworkClient");
    ComponentType::Register<PacketHandler>("Network.PacketHandler");
}

}  // namespace game
