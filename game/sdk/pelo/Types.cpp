/*
 * Enters the classes of this folder under fixed names in three registries: components in
 * ComponentType, the channel in OrvaneSdk, and a back end in PeloClasses. Each entry ties a string
 * to a C++ type, and the compiler doesn't compare the two, so a misspelt name still builds. A new
 * component needs its header above and a line in RegisterPeloTypes.
 */
#include "game/sdk/pelo/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/sdk/OrvaneSdk.h"
#include "game/sdk/pelo/HttpRequest.h"
#include "game/sdk/pelo/IOSSDKManager.h"
#include "game/sdk/pelo/IosTalmekCallBack.h"
#include "game/sdk/pelo/PeloCanvasAdInterface.h"
#include "game/sdk/pelo/PeloClasses.h"
#include "game/sdk/pelo/PeloSDKCallback.h"
#include "game/sdk/pelo/PeloSDKManager.h"
#include "game/sdk/pelo/PeloSdk.h"
#include "game/sdk/pelo/PlaceholderAds.h"
#include "game/sdk/pelo/ToastMgr.h"
#include "game/sdk/pelo/ToogleHelper.h"
#include "game/sdk/pelo/UiCanvas_Banner.h"
#include "game/sdk/pelo/UiCanvas_BigNative.h"
#include "game/sdk/pelo/UiCanvas_Icon.h"
#include "game/sdk/pelo/UiCanvas_Inters.h"
#include "game/sdk/pelo/UiCanvas_RewardVideo.h"
#include "game/sdk/pelo/UiCanvas_Setting.h"
#include "game/sdk/pelo/demo/AdsPanel.h"
#include "game/sdk/pelo/demo/FirstIn.h"
#include "game/sdk/pelo/demo/Helper.h"
#include "game/sdk/pelo/demo/IOSPanel.h"
#include "game/sdk/pelo/demo/LoginPanel.h"
#include "game/sdk/pelo/demo/MenuPanel.h"
#include "game/sdk/pelo/demo/OtherPanel.h"
#include "game/sdk/pelo/demo/Page.h"

namespace game {

void RegisterPeloTypes() {
    // The string is the name that counts outside C++. When a class is renamed or moved to another
    // namespace, its string has to stay as it is, or whatever refers to the old name no longer
    // finds it.
    ComponentType::Register<PeloSDK::AdsPanel>("PeloSDK.AdsPanel");
    ComponentType::Register<PeloSDK::BtnPage>("PeloSDK.BtnPage");
    ComponentType::Register<PeloSDK::FirstIn>("PeloSDK.FirstIn");
    ComponentType::Register<PeloSDK::Helper>("PeloSDK.Helper");
    ComponentType::Register<HttpRequest>("HttpRequest");
    ComponentType::Register<PeloSDK::IOSPanel>("PeloSDK.IOSPanel");
    ComponentType::Register<IOSSDKManager>("IOSSDKManager");
    ComponentType::Register<IosTalmekCallBack>("IosTalmekCallBack");
    ComponentType::Register<PeloSDK::LoginPanel>("PeloSDK.LoginPanel");
    ComponentType::Register<PeloSDK::MenuPanel>("PeloSDK.MenuPanel");
    ComponentType::Register<PeloSDK::OtherPanel>("PeloSDK.OtherPanel");
    ComponentType::Register<PeloSDK::Page>("PeloSDK.Page");
    ComponentType::Register<PeloSDKCallback>("PeloSDKCallback");
    ComponentType::Register<PeloSDKManager>("PeloSDKManager");
    ComponentType::Register<PlaceholderAds>("PlaceholderAds");
    ComponentType::Register<ToastMgr>("ToastMgr");
    ComponentType::Register<ToogleHelper>("ToogleHelper");
    // The canvases carry the prefix PeloSDK in their names although their classes stand directly
    // in the namespace game. The prefix can't be derived from the C++ type.
    ComponentType::Register<UiCanvas_Banner>("PeloSDK.UiCanvas_Banner");
    ComponentType::Register<UiCanvas_BigNative>("PeloSDK.UiCanvas_BigNative");
    ComponentType::Register<UiCanvas_Icon>("PeloSDK.UiCanvas_Icon");
    ComponentType::Register<UiCanvas_Inters>("PeloSDK.UiCanvas_Inters");
    ComponentType::Register<UiCanvas_RewardVideo>("PeloSDK.UiCanvas_RewardVideo");
    ComponentType::Register<UiCanvas_Setting>("PeloSDK.UiCanvas_Setting");
    // PeloSdk is a channel and no component, so it goes to OrvaneSdk. The entry after it offers
    // PeloCanvasAdInterface as a PeloSDKInterface, under a name that doesn't resemble the class.
    OrvaneSdk::RegisterChannel<PeloSdk>("Orvane.PeloSdk");
    // What stands in for the container's own advertisements.
    PeloClasses<PeloSDKInterface>::Register<PeloCanvasAdInterface>("TiTokInterfaceMini");
}

}  // namespace game
