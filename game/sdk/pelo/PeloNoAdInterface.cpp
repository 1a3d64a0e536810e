#include "game/sdk/pelo/PeloNoAdInterface.h"

#include <stdexcept>

#include "game/sdk/OrbJson.h"
#include "game/sdk/SdkLog.h"
#include "game/sdk/pelo/PeloSDKManager.h"

namespace game {

// The manager's back end is another one where this one works for a container.
void PeloNoAdInterface::Login() {
    SdkLog::Log("登录");
    PeloSDKManager::Instance().IsLogin = true;
    PeloSDKManager::_peloSDKInterface().OnLoginSuccess.Invoke("");
}

void PeloNoAdInterface::LogOut() {
    SdkLog::Log("登出");
    PeloSDKManager::Instance().IsLogin = false;
    PeloSDKManager::_peloSDKInterface().OnLoginOut.Invoke();
}

void PeloNoAdInterface::SubmitExtraData(const PELOUserExtraData& data) {
    PELOUserExtraData shown = data;
    shown.roleID = "***";  // may be the id of the device
    SdkLog::Log("提交游戏中角色数据：{}", OrbJson::ToJson(shown));
}

void PeloNoAdInterface::CrossPush(int) {
    throw std::logic_error("CrossPush is not implemented");
}

int64_t PeloNoAdInterface::GetNewTime() {
    throw std::logic_error("GetNewTime is not implemented");
}

}  // namespace game
