/*
 * Keeps one listener over scene changes and fills the SDK interface with the demo's answers to
 * login, logout, initialisation and account events. A successful login goes on to submit example
 * role data; the other answers just write to the log.
 */
#include "game/sdk/pelo/demo/FirstIn.h"

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "game/sdk/pelo/PeloSDKManager.h"

namespace game::PeloSDK {

void FirstIn::OnCreate() {
    // A later copy has its node destroyed but still runs the lines below and sets the callbacks
    // again.
    if (instance) {
        Destroy(node);
    } else {
        instance = this;
        World::Persist(node);
    }
    PeloSDKManager& manager = PeloSDKManager::Instance();
    PeloSDKInterface& sdk = PeloSDKManager::_peloSDKInterface();
    sdk.OnLoginSuccess = [](const std::string&) {
        engine::Log::Info("登录成功,进入游戏...");
        PeloSDKManager::Instance().submitExtraData(PeloRoleData::Example("角色_ID").ToModel());
    };
    sdk.OnLoginFail = [] { engine::Log::Error("登录失败！"); };
    sdk.OnLoginOut = [] { engine::Log::Info("用户账号登出！"); };
    sdk.OnInitSDKSuccessful = [] { engine::Log::Info("初始化成功，登录游戏"); };
    sdk.OnInitSDKFail = [] { engine::Log::Info("SDK初始化失败！"); };
    if (!manager.IsLogin) manager.ShowSplash({});
    sdk.OnSwitchAccount = [] {
        engine::Log::Error("切换账号成功！");
        engine::Log::Error("Account switching succeeded");
    };
}

}  // namespace game::PeloSDK
