/*
 * Ties the names of this folder's types to their classes. Components go to ComponentType, a
 * channel to OrvaneSdk, and configuration assets to AssetKinds. Code such as WXTouchInputAdapter
 * finds a component type by such a name through ComponentType::Find, with no need of its header.
 */
#include "game/sdk/Types.h"

#include "engine/assets/AssetKinds.h"
#include "engine/scene/ComponentType.h"
#include "game/sdk/OpenURLiOS.h"
#include "game/sdk/OrvaneSdk.h"
#include "game/sdk/OrvaneTestSdk.h"
#include "game/sdk/PublisherSdk.h"
#include "game/sdk/ToastGUI.h"
#include "game/sdk/WXTouchInputAdapter.h"
#include "game/sdk/archive/LocalHostCloudArchiveServer.h"
#include "game/sdk/archive/OrbSDKCloudArchive.h"
#include "game/sdk/archive/ZURCloudArchive.h"
#include "game/sdk/audio/OppoH5Audio.h"
#include "game/sdk/audio/OrvaneH5Audio.h"
#include "game/sdk/audio/OrvaneH5AudioTalmek.h"
#include "game/sdk/audio/VivoH5Audio.h"
#include "game/sdk/config/AppConfigAsset.h"
#include "game/sdk/config/SdkPreference.h"
#include "game/sdk/config/SdkServers.h"
#include "game/sdk/config/ZURChannels.h"
#include "game/sdk/http/OrbHttpClient.h"
#include "game/sdk/http/ZURApiDevelopment.h"

namespace game {

// A new component or asset type needs its line here before it can be found by name. The strings
// are separate from the class names, so renaming a class doesn't change them, and a changed string
// must be changed wherever it is used.
void RegisterSdkTypes() {
    ComponentType::Register<H5AudioInstance>("H5AudioInstance");
    ComponentType::Register<LocalHostCloudArchiveServer>("LocalHostCloudArchiveServer");
    ComponentType::Register<OrbHttpClient>("OrbHttpClient");
    ComponentType::Register<OrbSDKCloudArchive>("OrbSDKCloudArchive");
    ComponentType::Register<OppoH5Audio>("OppoH5Audio");
    ComponentType::Register<OrvaneH5Audio>("OrvaneH5Audio");
    ComponentType::Register<OrvaneH5AudioTalmek>("OrvaneH5AudioTalmek");
    ComponentType::Register<OrvaneSdk>("OrvaneSdk");
    ComponentType::Register<PublisherSdk>("PublisherSdk");
    ComponentType::Register<ToastGUI>("ToastGUI");
    ComponentType::Register<OpenURLiOS>("OpenURLiOS");
    ComponentType::Register<VivoH5Audio>("VivoH5Audio");
    ComponentType::Register<WechatH5Audio>("WechatH5Audio");
    ComponentType::Register<WXTouchInputAdapter>("WXTouchInputAdapter");
    ComponentType::Register<ZURApiDevelopment>("ZURApiDevelopment");
    ComponentType::Register<ZURCloudArchive>("ZURCloudArchive");
    // Registered with OrvaneSdk and not as a component, under a name with a prefix, which the
    // others don't have.
    OrvaneSdk::RegisterChannel<OrvaneTestSdk>("Orvane.OrvaneTestSdk");

    // Assets have a register of their own, apart from the components.
    AssetKinds::Register<AppConfigAsset>("AppConfigAsset");
    AssetKinds::Register<SdkPreference>("SdkPreference");
    AssetKinds::Register<SdkServers>("SdkServers");
    AssetKinds::Register<ZURChannels>("ZURChannels");
}

}  // namespace game
