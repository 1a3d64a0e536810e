#include "game/net/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/net/NetworkClient.h"

namespace game {

void RegisterNetTypes() {
    ComponentType::Register<NetworkClient>("Network.NetworkClient");
}

}  // namespace game
