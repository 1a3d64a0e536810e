#include "game/sdk/Types.h"

#include "engine/assets/AssetKinds.h"
#include "engine/scene/ComponentType.h"
#include "game/sdk/ToastGUI.h"
#include "game/sdk/archive/LocalHostCloudArchiveServer.h"
#include "game/sdk/config/AppConfigAsset.h"
#include "game/sdk/config/SdkServers.h"
#include "game/sdk/config/ZURChannels.h"
#include "game/sdk/http/OrbHttpClient.h"

namespace game {

void RegisterSdkTypes() {
    ComponentType::Register<LocalHostCloudArchiveServer>("LocalHostCloudArchiveServer");
    ComponentType::Register<OrbHttpClient>("OrbHttpClient");
    ComponentType::Register<ToastGUI>("ToastGUI");

    AssetKinds::Register<AppConfigAsset>("AppConfigAsset");
    AssetKinds::Register<SdkServers>("SdkServers");
    AssetKinds::Register<ZURChannels>("ZURChannels");
}

}  // namespace game
