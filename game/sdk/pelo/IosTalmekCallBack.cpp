/*
 * Turns text messages from the iOS side into state and events of the game. Login and logout write
 * the saved mark and PeloSDKManager's IsLogin together, a finished video invokes OnRewardVideo,
 * and an ad status is parsed into an AdResult and handed to PeloSDKCallback. InitCallback has to
 * run first, since the messages are addressed to the node that it makes.
 */
#include "game/sdk/pelo/IosTalmekCallBack.h"

#include "engine/core/Log.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/World.h"
#include "game/sdk/Extension.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/SdkLog.h"
#include "game/sdk/pelo/PeloSDKCallback.h"
#include "game/sdk/pelo/PeloSDKManager.h"

namespace game {

namespace {

// Runs before OnLoginSuccess is invoked, so that listeners already find IsLogin true and the mark
// 100 saved.
void SetLogin(bool isLoggedIn) {
    Preferences::SetInt(IosTalmekCallBack::LoginMark, isLoggedIn ? 100 : 0);
    Preferences::Save();
    PeloSDKManager::Instance().IsLogin = isLoggedIn;
}

// All members but msg are required; a missing one throws, and the caller then drops the whole
// message.
AdResult ReadAdResult(const std::string& json) {
    const auto members = OrbJsonObject::FromJson(json);
    const auto member = [&](const char* name) -> const JsonValue& {
        const JsonValue* value = members.Find(name);
        if (!value) throw JsonError(fmt::format("there is no {}", name));
        return *value;
    };
    AdResult result;
    result.platform = "ios";
    result.adCode = member("adCode").Text();
    result.adSource = std::to_string(Extension::ToOrbInt(member("adSource")));
    result.adType = Extension::ToOrbInt(member("adType"));
    result.adStatus = Extension::ToOrbInt(member("adStatus"));
    if (const JsonValue* error = members.Find("msg")) result.error = error->Text();
    return result;
}

}  // namespace

IosTalmekCallBack* IosTalmekCallBack::InitCallback() {
    if (!_instance) {
        _instance = Node::Make("OSEvent")->Add<IosTalmekCallBack>();
        World::Persist(_instance->node);
    }
    return _instance.Get();
}

void IosTalmekCallBack::LogoInCallBack(const std::string& text) {
    SdkLog::Log("回调登录成功");
    SetLogin(true);
    PeloSDKManager::_peloSDKInterface().OnLoginSuccess.Invoke(text);
}

void IosTalmekCallBack::LogoOutCallBack(const std::string&) {
    SetLogin(false);
    SdkLog::Log("回调登出");
}

void IosTalmekCallBack::ShowVideoCallBack(const std::string&) {
    PeloSDKManager::_peloSDKInterface().OnRewardVideo.Invoke("1");
    SdkLog::Log("播放激励视频回调");
}

void IosTalmekCallBack::GameCenterCallBack(const std::string& text) {
    // Any text but "0" counts as success, even an empty one; only the log hears of it.
    SdkLog::Log("{}", text == "0" ? "失败" : "成功");
}

void IosTalmekCallBack::OnAdStatusResult(const std::string& json) {
    AdResult result;
    try {
        result = ReadAdResult(json);
    } catch (const std::exception&) {  // what it says may quote the message
        return engine::Log::Error("[IosTalmekCallBack] a message of {} bytes can't be read", json.size());
    }
    // Types above AD_TYPE_NATIVEBIG end here without a line in the log.
    if (result.adType <= AdResult::AD_TYPE_NATIVEBIG) PeloSDKCallback::InitCallback()->OnAdStatusResult(result);
}

}  // namespace game
