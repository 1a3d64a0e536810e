/*
 * Turns text messages from the native side into calls of the back end's callbacks.
 * recieveMessageFromAndroid takes the JSON apart and hands the number and the text to Dowork,
 * which reads the text as its kind needs and keeps the manager's IsLogin up to date. The On...
 * methods then invoke the callbacks of the back end in use. Whatever can't be read throws a
 * JsonError, which recieveMessageFromAndroid catches; a direct call of Dowork has no such net.
 */
#include "game/sdk/pelo/PeloSDKCallback.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/World.h"
#include "game/app/EventArguments.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/SdkLog.h"
#include "game/sdk/pelo/PeloSDKManager.h"

namespace game {

namespace {

// Throws when the text is no number, so that a broken message is dropped as a whole and not taken
// for type 0, which would report a successful start.
int ReadNumber(const JsonValue& value) {
    const auto number = ToNumber(value.Text());
    if (!number) throw JsonError("expected a whole number");
    return *number;
}

// Case does not matter, so "True" and "true" are the same. Any other text, an empty one too,
// throws and does not count as false.
bool ReadFlag(std::string_view text) {
    const bool isTrue = EqualIgnoringCase(text, "true");
    if (!isTrue && !EqualIgnoringCase(text, "false")) throw JsonError("expected True or False");
    return isTrue;
}

// A missing member leaves the default of AdResult in place. An adType or adStatus that is there
// but is no number throws.
AdResult ReadAdResult(const std::string& msg) {
    AdResult result;
    result.platform = "android";
    const auto members = OrbJsonObject::FromJson(msg);
    const std::pair<const char*, std::string*> texts[] = {
        {"adCode", &result.adCode}, {"adSource", &result.adSource}, {"error", &result.error}};
    for (const auto& [name, text] : texts)
        if (const JsonValue* member = members.Find(name)) *text = member->Text();
    if (const JsonValue* member = members.Find("adType")) result.adType = ReadNumber(*member);
    if (const JsonValue* member = members.Find("adStatus")) result.adStatus = ReadNumber(*member);
    return result;
}

// Looked up anew for each answer, as the back end is created on first use.
PeloSDKInterface& Sdk() {
    return PeloSDKManager::_peloSDKInterface();
}

}  // namespace

// The node's name is the address that the native side sends to, so both have to change together.
PeloSDKCallback* PeloSDKCallback::InitCallback() {
    if (!_instance) {
        _instance = Node::Make("PeloReceive")->Add<PeloSDKCallback>();
        World::Persist(_instance->node);
    }
    return _instance.Get();
}

// msg is text even where it holds JSON: advertisement results and archives are parsed in a second
// step, further on.
void PeloSDKCallback::recieveMessageFromAndroid(const std::string& json) {
    try {
        const auto message = OrbJsonObject::FromJson(json);
        const JsonValue *type = message.Find("type"), *msg = message.Find("msg");
        if (!type || !msg) throw JsonError("expected type and msg");
        SdkLog::Log("[PeloSDKCallback] type:{} msg:{}", type->Text(), SdkLog::WithoutSecrets(msg->Text()));
        Dowork(ReadNumber(*type), msg->Text());
    } catch (const JsonError& error) {
        engine::Log::Error("[PeloSDKCallback] a message of {} bytes can't be read: {}", json.size(), error.what());
    }
}

// A type without a case, such as Exit (4), is ignored without a line in the log.
void PeloSDKCallback::Dowork(int type, const std::string& msg) {
    switch (type) {
        case PeloCallbackIds::InitSDKSuccessful:
            return OnInitSDKSuccessful();
        case PeloCallbackIds::InitSDKFail:
            return OnInitSDKFail();
        case PeloCallbackIds::LoginSuccess:
            // Set before the callbacks run, so that a handler that asks for IsLogin sees the new
            // state. LogOut below keeps the same order.
            PeloSDKManager::Instance().IsLogin = true;
            return OnLoginSuccess(msg);
        case PeloCallbackIds::LoginFail:
            return OnLoginFail();
        case PeloCallbackIds::onResult:
            return OnRewardVideo(msg);
        case PeloCallbackIds::onResourceResult:
            return OnResourceResult(msg);
        case PeloCallbackIds::LogOut:
            PeloSDKManager::Instance().IsLogin = false;
            return OnLoginOut();
        case PeloCallbackIds::onSwitchAccount:
            return OnSwitchAccount();
        case PeloCallbackIds::getGameArchive:
            SdkLog::Log("msg::::::::::存档({} bytes)", msg.size());
            return OnGetGameArchiveSuccessful(msg);
        case PeloCallbackIds::OnSelectResult: {
            // "True_False" gives true and false: there is an answer, and the text has no such
            // words. A lone "True" has one part and throws.
            const auto flags = Split(msg, '_');
            if (flags.size() < 2) throw JsonError("expected two flags");
            return OnBlockedWordsResult(ReadFlag(flags[0]), ReadFlag(flags[1]));
        }
        case PeloCallbackIds::onAdResult:
            return OnAdStatusResult(ReadAdResult(msg));
        case PeloCallbackIds::ThirdResult:
            return Sdk().OnThirdPartyResult.Invoke(msg);
    }
}

void PeloSDKCallback::OnInitSDKSuccessful() {
    Sdk().OnInitSDKSuccessful.Invoke();
}

void PeloSDKCallback::OnInitSDKFail() {
    Sdk().OnInitSDKFail.Invoke();
}

void PeloSDKCallback::OnLoginSuccess(const std::string& msg) {
    Sdk().OnLoginSuccess.Invoke(msg);
}

void PeloSDKCallback::OnLoginFail() {
    Sdk().OnLoginFail.Invoke();
}

void PeloSDKCallback::OnLoginOut() {
    Sdk().OnLoginOut.Invoke();
}

void PeloSDKCallback::OnSwitchAccount() {
    Sdk().OnSwitchAccount.Invoke();
}

// Passed on unread; PeloSDKManager::OnReward decides what "1", "0" and other texts mean.
void PeloSDKCallback::OnRewardVideo(const std::string& msg) {
    Sdk().OnRewardVideo.Invoke(msg);
}

void PeloSDKCallback::OnResourceResult(const std::string& msg) {
    Sdk().OnResourceResult.Invoke(msg);
}

void PeloSDKCallback::OnGetGameArchiveSuccessful(const std::string& msg) {
    Sdk().OnGameArchiveResult.Invoke(msg);
}

void PeloSDKCallback::OnBlockedWordsResult(bool reqSuccess, bool isContain) {
    Sdk().OnBlockedWordsResult.Invoke(reqSuccess, isContain);
}

// Picks the callback by adType; a type without a case is dropped. The manager's handlers compare
// adType once more.
void PeloSDKCallback::OnAdStatusResult(const AdResult& result) {
    switch (result.adType) {
        case AdResult::AD_TYPE_SPLASH:
            return Sdk().OnSplashResult.Invoke(result);
        case AdResult::AD_TYPE_BANNER:
            return Sdk().OnBannerResult.Invoke(result);
        case AdResult::AD_TYPE_INTERSTITIAL:
            return Sdk().OnIntersResult.Invoke(result);
        case AdResult::AD_TYPE_VIDEO:
            return Sdk().OnVideoResult.Invoke(result);
        case AdResult::AD_TYPE_NATIVEBIG:
            return Sdk().OnNativeResult.Invoke(result);
        case AdResult::AD_TYPE_FLOAT_ICON:
            return Sdk().OnFloatIconResult.Invoke(result);
    }
}

}  // namespace game
