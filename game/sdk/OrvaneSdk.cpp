/*
 * Puts one object between the game and the SDK of the channel that the build is configured for.
 * The first call of Instance() creates it and runs Init, which starts a local archive server where
 * the binding table asks for one and then builds the channel's SDK. Ad requests go on to that SDK
 * and also leave callbacks in members, from where the Invoke methods and OnExtraCallBack run them.
 * Timers, downloads and the remote configuration's time limit run as routines that report through
 * callbacks.
 */
#include "game/sdk/OrvaneSdk.h"

#include <ctime>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/HttpRequest.h"
#include "engine/routine/Routine.h"
#include "engine/scene/World.h"
#include "game/foundation/DebugLog.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/ads/ActionHandler.h"
#include "game/sdk/archive/LocalHostCloudArchiveServer.h"
#include "game/sdk/config/AppConfigAsset.h"

namespace game {

// Each entry holds the name under which the class is looked up in channelClasses, whether the
// channel supports cloud archives, and the abbreviation used in the version code. A new channel
// needs its entry here, or it gets DemoSdk and the local archive server.
const std::map<AppChannel, OrvaneSdk::SDKBindingItem> OrvaneSdk::_SdkBindings = {
    {AppChannel::Pelo, {"Orvane.PeloSdk", false, "a"}},
    {AppChannel::Google, {"Orvane.OrbAGoogleSdk", false, "g"}},
    {AppChannel::IOSInland, {"Orvane.IOSSdkInstance", false, "ii"}},
    {AppChannel::IOSOverseas, {"Orvane.IOSSdkInstance", false, "io"}},
    {AppChannel::ByteDanceMiniGame, {"Orvane.ByteDanceSdk", true, "d"}},
    {AppChannel::Test, {"Orvane.OrvaneTestSdk", false, "t"}},
    {AppChannel::WeChat, {"Orvane.WeChatSdk", true, "w"}},
    {AppChannel::ByteDanceMiniGameIOS, {"Orvane.ByteDanceSdk", true, "di"}},
    {AppChannel::OppoMini, {"Orvane.OppoMiniSdk", true, "o"}},
    {AppChannel::VivoMini, {"Orvane.VivoMiniSdk", true, "v"}},
    {AppChannel::OrbMYGoogle, {"Orvane.OrbMYGoogleSdk", false, "g2"}},
    {AppChannel::WeChat_QEL, {"Orvane.WXQELSdk", false, "w2"}},
    {AppChannel::Vivo_QEL, {"Orvane.VivoQelSdk", false, "v2"}},
    {AppChannel::Oppo_QEL, {"Orvane.OppoQelSdk", false, "o2"}},
    {AppChannel::WeChat_OrbSDK, {"Orvane.WXOrbSDK", true, "w3"}},
    {AppChannel::Vivo_OrbSDK, {"Orvane.VivoOrbSDK", true, "v3"}},
    {AppChannel::Oppo_OrbSDK, {"Orvane.OppoOrbSDK", true, "o3"}},
    {AppChannel::Douyin_OrbSDK_Android, {"Orvane.DouyinOrbSDK", true, "d2"}},
    {AppChannel::Douyin_OrbSDK_IOS, {"Orvane.DouyinOrbSDK", true, "di2"}},
    {AppChannel::IOS_OrbGUG_China, {"Orvane.IOSOrbGUGSdk", false, "ixc"}},
    {AppChannel::IOS_OrbGUG_Sea, {"Orvane.IOSOrbGUGSdk", false, "ixs"}},
    {AppChannel::Android_Light, {"Orvane.LightSdk", false, "a2"}},
    {AppChannel::Kuaishou_OrbSDK_Android, {"Orvane.KuaishouOrbSDK", true, "k"}},
    {AppChannel::Huawei_OrbSDK, {"Orvane.HuaweiOrbSDK", true, "h"}},
    {AppChannel::Bilibili_OrbSDK, {"Orvane.BilibiliOrbSDK", true, "b"}},
    {AppChannel::Kuaishou_OrbSDK, {"Orvane.KuaishouWebOrbSDK", true, "k2"}},
};

// ---------------------------------------------------------------------------------------------------- the instance

OrvaneSdk& OrvaneSdk::Instance() {
    if (!_instance) {
        auto* made = Node::Make("OrvaneSdk")->Add<OrvaneSdk>();
        // Set before Init, because code that runs during Init may call Instance() itself; it then
        // gets this object instead of creating a second one.
        _instance = made;
        made->Init();
    }
    return *_instance;
}

void OrvaneSdk::Init() {
    World::Persist(node);
    // Registered before the channel's SDK is built, so the facade can already be reached from its
    // OnCreate.
    FacadeService::Use(this);
    if (UseLocalHostCloudArchiveServer()) {
        Log("[OrvaneSdk] 渠道：{0} 不支持云存档功能改用本地云存档服务器", NameOf(Channel()));
        _localHostCloudArchiveServer = LocalHostCloudArchiveServer::Instance();
        _localHostCloudArchiveServer->StartServer(30);
    }
    engine::Log::Info("[OrvaneSdk] Channel:{0}", NameOf(Channel()));
    TryOpenDebugMode();
    BuildSdkInstance();
}

// The two ways to miss differ: a channel without a binding falls back to DemoSdk, while a bound
// one whose class isn't registered in channelClasses throws.
void OrvaneSdk::BuildSdkInstance() {
    const auto binding = _SdkBindings.find(Channel());
    if (binding == _SdkBindings.end()) {
        engine::Log::Error("未绑定SDK Class Channel:{0} 采用默认实现：DemoSdk", NameOf(Channel()));
        _sdk = std::make_unique<DemoSdk>();
    } else {
        const std::string& name = binding->second.ClassFullName;
        const auto found = channelClasses.find(name);
        engine::Log::Info("[ORVANE_TALMEK_TOOL] 构建sdk实例 {0}", found == channelClasses.end() ? "" : name);
        if (found == channelClasses.end()) throw std::runtime_error("there is no channel class " + name);
        _sdk = found->second();
    }
    _sdk->OnCreate();
}

AppChannel OrvaneSdk::Channel() {
    return AppConfig().CHANNEL;
}

bool OrvaneSdk::UseLocalHostCloudArchiveServer() {
    const auto binding = _SdkBindings.find(Channel());
    // A channel without a binding counts as one without cloud archives. Google is bound with false
    // and gets the local server; WeChat is bound with true and doesn't.
    return binding == _SdkBindings.end() || !binding->second.IsSupportCloudArchive;
}

std::string OrvaneSdk::GetVersionCode() {
    const AppConfigAsset& config = AppConfig();
    const auto binding = _SdkBindings.find(config.CHANNEL);
    // Version, build time, channel and build type in that order; the channel part is "g" for
    // Google, for example, and "unknown" without a binding.
    const std::string code =
        fmt::format("{}.{}_{}_{}", config.VERSION, config.BUILD_DATE_TIME,
                    binding == _SdkBindings.end() ? "unknown" : binding->second.Abbreviation, ToLower(NameOf(config.BUILD_TYPE)));
    Log("[SDK调用成功] GetVersionCode result：{}", code);
    return code;
}

// ---------------------------------------------------------------------------------------------------- advertisements

void OrvaneSdk::ShowVideo(const std::string& sceneName, SdkAction success, SdkAction fail) {
    // Kept besides being handed on, so that InvokeVideoSuccess and InvokeVideoFail can reach them
    // later. The next request replaces both.
    _videoSuccess = success;
    _videoFail = fail;
    Tell(&BaseSdk::ShowVideo, sceneName, success, fail);
}

void OrvaneSdk::ShowInters(const std::string& sceneName, SdkAction onClose) {
    _intersClose = onClose;
    Tell(&BaseSdk::ShowInters, sceneName, onClose);
}

void OrvaneSdk::ShowInterstitial(const std::string& sceneName, SdkAction onShow, SdkAction onClose) {
    // Shares its member with ShowInters, so the close callback of whichever was called last is the
    // one that OnExtraCallBack runs.
    _intersClose = onClose;
    Tell(&BaseSdk::ShowInterstitial, sceneName, onShow, onClose);
}

bool OrvaneSdk::HasVideo() {
    engine::Log::Info("[SDK调用成功] HasVideo 已过时 请改用 GetVideoFlag");
    return GetVideoFlag();
}

bool OrvaneSdk::HasInters() {
    engine::Log::Info("[SDK调用成功] HasInters 已过时 请改用 GetIntersFlag");
    return GetIntersFlag();
}

bool OrvaneSdk::HasBigNative() {
    engine::Log::Info("[SDK调用成功] HasBigNative 已过时,请改用GetBigNativeFlag");
    return GetBigNativeFlag();
}

void OrvaneSdk::ShowCustomAdPos(const std::string& sceneId, PivotType pivot, float x, float y) {
    const int number = static_cast<int>(pivot);
    // A cast can produce a PivotType outside the grid, hence the check at both ends. Number 5, for
    // instance, is column 2 in row 1 and becomes the fractions 1 and 0.5.
    if (number < 0 || number > static_cast<int>(PivotType::BottomRight))
        throw std::invalid_argument(fmt::format("未处理的类型:{0}", number));
    // Row by row from the top, three in each.
    ShowCustomAdPos(sceneId, static_cast<float>(number % 3) / 2, static_cast<float>(number / 3) / 2, x, y);
}

void OrvaneSdk::InvokeVideoSuccess() {
    // Runs a copy, since the callback may request another video and thereby replace the member
    // while it is still running. The event below fires even if no callback was given.
    if (const SdkAction success = _videoSuccess) success();
    OnVideoRewardSuccessEvent.Invoke();
}

void OrvaneSdk::InvokeVideoFail() {
    if (const SdkAction fail = _videoFail) fail();
}

void OrvaneSdk::OnExtraCallBack(CallBackCode code, const std::string&) {
    // Other codes end here; only the closing of an interstitial has a stored callback to run.
    if (code != CallBackCode::IntersOnClose) return;
    if (const SdkAction close = _intersClose) close();
}

// ---------------------------------------------------------------------------------------------------- events

KVItems OrvaneSdk::ObjectsToKvItems(const JsonList& keyValues) {
    KVItems items;
    // Keys and values alternate, and a last key without a value is left out: "a", 1, "b" gives
    // just a = 1.
    for (size_t i = 0; i + 1 < keyValues.size(); i += 2) {
        const std::string key = keyValues[i].Text();
        // An empty key is skipped together with its value, so the pairs behind it stay aligned.
        if (key.empty()) continue;
        if (items.Find(key)) throw std::invalid_argument("an event has the key " + key + " twice");
        items[key] = keyValues[i + 1];
    }
    return items;
}

void OrvaneSdk::Track(const std::string& eventName, const KVItems& items, EventLevel level) {
    // Checked first so that the items are turned into JSON only when the line will be logged.
    if (DebugLog::IsLevelEnabled(DebugLevel::DLevel3))
        DebugLog::Log("OrvaneSdk", DebugLevel::DLevel3, "{} {}", eventName, WithoutSecrets(OrbJson::ToJson(items)));
    if (_sdk) _sdk->Track(eventName, items, level);
}

void OrvaneSdk::Track(const std::string& eventName, const std::string& field, const JsonValue& value, EventLevel level) {
    KVItems items;
    // An event's field without a value is sent as 1. TrackUserProperty makes no such replacement
    // and passes the value as it came.
    items[field] = value.IsNone() ? JsonValue(1) : value;
    Track(eventName, items, level);
}

void OrvaneSdk::TrackUserProperty(const std::string& property, const JsonValue& value) {
    KVItems items;
    items[property] = value;
    TrackUserProperty(items);
}

void OrvaneSdk::TrackUserProperty(const KVItems& items) {
    if (!UserPropertyIsEnable) return Log("[OrvaneSdk] 用户属性开关已关闭，略过上报");
    Tell(&BaseSdk::TrackUserProperty, items);
}

// ---------------------------------------------------------------------------------------------------- what takes its time

namespace {

// The parameters are taken by value because the routine outlives the call that started it;
// references could dangle by the time the wait is over.
Routine CallAfter(Wait wait, SdkAction callback) {
    co_await wait;
    if (callback) callback();
}

Routine Load(std::shared_ptr<HttpRequest> request, SdkResult<JsonMap> complete) {
    request->Start();
    // The routine's own copy of the pointer keeps the request alive while it waits for the reply.
    co_await Until([request] { return request->IsDone(); });
    JsonMap config;
    bool isRead = request->reply.result == HttpResult::Done;
    if (isRead) {
        try {
            config = OrbJsonObject::FromJson(request->reply.body);
        } catch (const JsonError&) {
            // A reply that arrived but isn't a JSON object counts as failed. The callback still
            // runs then, with an empty map, just as after a failed request.
            isRead = false;
        }
    }
    SdkLog::Log("{}", isRead ? "load config done" : "load config error");
    if (complete) complete(config);
}

}  // namespace

void OrvaneSdk::WaitTo(float time, SdkAction callback) {
    Routines().Start(CallAfter(Seconds(time), std::move(callback)), {.owner = this});
}

void OrvaneSdk::StartDelayedCallback(float delay, SdkAction callback) {
    if (!callback) return Log("Callback is null. No action will be executed.");
    WaitTo(delay, std::move(callback));
}

void OrvaneSdk::LoadCdnConfig(const std::string& url, SdkResult<JsonMap> complete, int timeOut) {
    // The time keeps stores on the way from answering.
    auto request = std::make_shared<HttpRequest>(fmt::format("{0}?={1}", url, TimeStampNow()));
    // Zero or less leaves the request's own limit in place.
    if (timeOut > 0) request->limit = static_cast<float>(timeOut);
    Routines().Start(Load(std::move(request), std::move(complete)), {.owner = this});
}

void OrvaneSdk::RequestRemoteConfig(SdkResult<std::string> complete, float timeOut) {
    if (!_sdk) {
        // With no channel to ask, the caller gets the empty text at once, the same answer as when
        // time runs out.
        if (complete) complete("");
        return;
    }
    // The channel's reply and the time limit share this one handler, which lives until both have
    // let go of it.
    auto once = std::make_shared<ActionHandler<std::string>>(std::move(complete));
    _sdk->RequestRemoteConfig([once](const std::string& text) { once->Invoke(text, true); });
    Routines().Start(CallAfter(RealSeconds(timeOut), [once] { once->Invoke("", true); }), {.owner = this});
}

int64_t OrvaneSdk::TimeStampNow() {
    // Whole seconds, so two calls of LoadCdnConfig within the same second ask for the same
    // address.
    return std::time(nullptr);
}

}  // namespace game
