#include "game/sdk/pelo/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/sdk/OrvaneSdk.h"
#include "game/sdk/pelo/HttpRequest.h"
#include "game/sdk/pelo/PeloSDKCallback.h"
#include "game/sdk/pelo/PeloSDKManager.h"
#include "game/sdk/pelo/PeloSdk.h"
#include "game/sdk/pelo/ToastMgr.h"
#include "game/sdk/pelo/ToogleHelper.h"

namespace game {

void RegisterPeloTypes() {
    ComponentType::Register<HttpRequest>("HttpRequest");
    ComponentType::Register<PeloSDKCallback>("PeloSDKCallback");
    ComponentType::Register<PeloSDKManager>("PeloSDKManager");
    ComponentType::Register<ToastMgr>("ToastMgr");
    ComponentType::Register<ToogleHelper>("ToogleHelper");
    OrvaneSdk::RegisterChannel<PeloSdk>("Orvane.PeloSdk");
}

}  // namespace game
