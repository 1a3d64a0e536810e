/*
 * Turns the calls of BaseSdk into calls of PeloSDKManager, and passes what comes back to the login
 * callbacks or to the handlers of OrvaneADListener. OnCreate has to run first: it puts this
 * channel's handlers into the back end and makes the object through which Track reports. Login
 * results from Login itself and from the back end meet in OnLoginResult, so role data may be sent
 * several times while the callbacks are used up by the first result. Questions such as HasVideo
 * are put to the manager afresh at each call.
 */
#include "game/sdk/pelo/PeloSdk.h"

#include "engine/core/Log.h"
#include "engine/platform/Application.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/ads/ADResultHandler.h"
#include "game/sdk/pelo/PeloSDKManager.h"

namespace game {

namespace {

PeloSDKManager& Manager() {
    return PeloSDKManager::Instance();
}

// The four actions are matched by position with onShowSuccess, onShowFailed, onClick and onClose;
// being of one type, swapped ones would still compile. They hold the handler by reference, so it
// must outlive the advertisement.
PeloAdCallbacks CallbacksOf(const ADResultHandler& handler) {
    return {[&handler] { handler.InvokeOnShowSuccess(); }, [&handler] { handler.InvokeOnShowFail(); },
            [&handler] { handler.InvokeOnAdClicked(); }, [&handler] { handler.InvokeOnAdClosed(); }};
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- creation and login

void PeloSdk::OnCreate() {
    engine::Log::Info("[PeloSdk] OnCreate...");
    _talmekPlayerJava = std::make_unique<AndroidTalmekPlayerInstance>();

    // Wraps an action so that it runs only while this channel lives: the back end keeps the
    // wrapper, and once life is gone the weak pointer has expired and the captured this isn't
    // touched. Arguments are accepted and dropped, so one wrapper fits handlers with and without
    // them.
    const auto whileAlive = [this](std::function<void()> action) {
        return [action = std::move(action), alive = std::weak_ptr(life)](auto&&...) {
            if (!alive.expired()) action();
        };
    };
    Manager();
    PeloSDKInterface& sdk = PeloSDKManager::_peloSDKInterface();
    sdk.OnLoginSuccess = whileAlive([this] {
        engine::Log::Info("登录成功,进入游戏...");
        engine::Log::Info("Login successful, enter the game...");
        OnLoginResult(true);
    });
    sdk.OnLoginFail = whileAlive([this] {
        engine::Log::Error("登录失败！");
        engine::Log::Error("Login failed!");
        OnLoginResult(false);
    });
    // These two capture nothing and so need no whileAlive. They only log; InitSdk doesn't wait for
    // them.
    sdk.OnInitSDKSuccessful = [] {
        engine::Log::Info("初始化成功，登录游戏");
        engine::Log::Info("SDK Initialization succeeded. Login to the game");
    };
    sdk.OnInitSDKFail = [] {
        engine::Log::Error("SDK初始化失败！");
        engine::Log::Error("SDK initialization failed!");
    };
    sdk.OnSwitchAccount = whileAlive([this] {
        engine::Log::Error("切换账号成功！");
        engine::Log::Error("Account switching succeeded");
        OnLoginResult(true);
    });
    sdk.OnLoginOut = whileAlive([this] {
        engine::Log::Error("登出账号成功！");
        engine::Log::Error("Account logout succeeded");
        OnLoginOut();
    });
    engine::Log::Info("[PeloSdk] OnCreate Done!");
}

// Success runs before this returns, without a word from the back end, and the second action is
// never called.
void PeloSdk::InitSdk(SdkAction success, SdkAction) {
    SdkLog::Log("[PeloSdk] InitSdk 成功");
    if (success) success();
}

void PeloSdk::Login(SdkAction success, SdkAction fail) {
    SdkLog::Log("[PeloSdk] Login...");
    // Stored before the manager is asked, because an answer may come within that call. If
    // OnLoginFail comes then, fail runs and both handlers are cleared, so the OnLoginResult(true)
    // below has no success left to call. A later answer finds both used up.
    _loginSuccess = ActionHandler<>(std::move(success));
    _loginFail = ActionHandler<>(std::move(fail));
    Manager().Login();
    OnLoginResult(true);
}

void PeloSdk::OnLoginResult(bool result) {
    // The wanted handler is taken out and both are cleared before it is invoked. So a callback
    // that calls Login again keeps the pair it has just stored, and the other half of the old pair
    // can't run later.
    ActionHandler<> answered = std::exchange(result ? _loginSuccess : _loginFail, ActionHandler<>(nullptr));
    _loginSuccess.Clear();
    _loginFail.Clear();
    answered.Invoke(true);
    if (result) Manager().submitExtraData(PeloRoleData::Example(Application::DeviceId()).ToModel());
}

void PeloSdk::OnLoginOut() {
    SdkLog::Log("[PeloSdk] OnLoginOut");
    const ChannelName channel = GetChannelName();
    // On other channels a logout is only logged. On these two Exit is called if the back end
    // supports it, and Quit follows either way.
    if (channel != ChannelName::_4399_AD && channel != ChannelName::_4399) return;
    SdkLog::Log("[PeloSdk] _4399,_4399_AD 特殊处理，登出时杀掉游戏进程");
    if (IsSupportExitRetention()) Exit();
    Application::Quit();
}

// ---------------------------------------------------------------------------------------------------- advertisements

void PeloSdk::ShowVideo(const std::string& sceneName, SdkAction success, SdkAction fail) {
    SdkLog::Log("[PeloSdk] ShowVideo sceneName：{}", sceneName);
    // The scene name goes no further than the log. The reward is told through success or fail, and
    // what becomes of the video on the screen through VideoHandler.
    Manager().ShowReward(std::move(success), std::move(fail), CallbacksOf(OrvaneADListener::VideoHandler));
}

bool PeloSdk::HasVideo() {
    const bool flag = Manager().IsVideoFlag();
    SdkLog::Log("[PeloSdk] HasVideo flag：{}", JsonValue(flag).Text());
    return flag;
}

bool PeloSdk::HasInters() {
    const bool flag = Manager().IsInterFlag();
    SdkLog::Log("[PeloSdk] HasInters flag:{}", JsonValue(flag).Text());
    return flag;
}

void PeloSdk::ShowInters(const std::string& scene, SdkAction onClose) {
    SdkLog::Log("[PeloSdk] ShowInters scene:{}", scene);
    PeloAdCallbacks callbacks = CallbacksOf(OrvaneADListener::InterHandler);
    // This replaces the close action from CallbacksOf, so InterHandler has to be called by hand;
    // it hears of the end before the caller does.
    callbacks.onClose = [onClose = std::move(onClose)] {
        OrvaneADListener::InterHandler.InvokeOnAdClosed();
        if (onClose) onClose();
    };
    Manager().ShowInters(callbacks);
}

void PeloSdk::ShowBanner(BannerType bannerType) {
    SdkLog::Log("[PeloSdk] ShowBanner arg：{}", NameOf(bannerType));
    Manager().ShowBanner(std::to_string(static_cast<int>(bannerType)), CallbacksOf(OrvaneADListener::BannerHandler));
}

void PeloSdk::HideBanner() {
    SdkLog::Log("[PeloSdk] HideBanner");
    Manager().HidenBanner();
}

bool PeloSdk::HasBigNative() {
    const bool flag = Manager().IsBigNativeFlag();
    SdkLog::Log("[PeloSdk] HasBigNative flag:{}", JsonValue(flag).Text());
    return flag;
}

void PeloSdk::HideBigNative() {
    SdkLog::Log("[PeloSdk] HideBigNative");
    Manager().HidenBigNative();
}

void PeloSdk::ShowBigNative(const std::string& scene) {
    SdkLog::Log("[PeloSdk] ShowBigNative scene:{}", scene);
    Manager().ShowBigNative(CallbacksOf(OrvaneADListener::BigNativeHandler));
}

void PeloSdk::ShowFloatIconAd(float posX, float posY) {
    SdkLog::Log("[PeloSdk] ShowFloatIconAd posX：{} posY:{}", posX, posY);
    Manager().ShowFloatIcon(posX, posY, CallbacksOf(OrvaneADListener::FloatIconHandler));
}

void PeloSdk::HideFloatIcon() {
    SdkLog::Log("[PeloSdk] HideFloatIcon");
    Manager().HidenFloatIcon();
}

// ---------------------------------------------------------------------------------------------------- the end, the shop

bool PeloSdk::IsSupportExitRetention() {
    const bool flag = Manager().isSupportExit();
    SdkLog::Log("[PeloSdk] isSupportExit flag:{}", JsonValue(flag).Text());
    return flag;
}

void PeloSdk::PopUpExitRetention() {
    SdkLog::Log("[PeloSdk] PopUpExitRetention");
    Manager().Exit();
}

bool PeloSdk::HasExit() {
    SdkLog::Log("[PeloSdk] HasExit 返回true");
    return true;
}

void PeloSdk::Exit() {
    SdkLog::Log("[PeloSdk] Exit");
    Manager().Exit();
}

ChannelName PeloSdk::GetChannelName() {
    // The number is cast as it comes. One that matches no enumerator makes HasGameCounsel true,
    // since that only excludes two channels, and HasMoreGame false.
    const auto channel = static_cast<ChannelName>(Manager().RequestChannelValue());
    SdkLog::Log("[PeloSdk] GetChannelName result:{}", NameOf(channel));
    return channel;
}

bool PeloSdk::HasGameCounsel() {
    const ChannelName channel = GetChannelName();
    return channel != ChannelName::HuaWei_Sea && channel != ChannelName::Honor_Sea;
}

bool PeloSdk::HasMoreGame() {
    const bool flag = GetChannelName() == ChannelName::Oppo;
    SdkLog::Log("[PeloSdk] HasMoreGame flag:{} ", JsonValue(flag).Text());
    return flag;
}

void PeloSdk::OpenMoreGame() {
    SdkLog::Log("[PeloSdk] OpenMoreGame");
    Manager().OpenMoreGame();
}

bool PeloSdk::GetSpecialGameSwitch() {
    const bool flag = Manager().getCustomSwitch();
    SdkLog::Log("[PeloSdk] GetSpecialGameSwitch result：{}", JsonValue(flag).Text());
    return flag;
}

// ---------------------------------------------------------------------------------------------------- events

void PeloSdk::TrackUserProperty(const KVItems& items) {
    // LOG_MODE is tested here so that the JSON for the log isn't built in vain.
    if (SdkLog::LOG_MODE) SdkLog::Log("[PeloSdk] TrackUserProperty items:{}", SdkLog::WithoutSecrets(OrbJson::ToJson(items)));
    PeloSDKManager::_peloSDKInterface().SetUserProperty(OrbJson::ToJson(KVItemsExtension::ToTrackDictionaryData(items)));
}

void PeloSdk::Track(const std::string& eventName, const KVItems& items, EventLevel level) {
    if (SdkLog::LOG_MODE)
        SdkLog::Log("[PeloSdk] Track eventName：{} items:{} level:{}", eventName, SdkLog::WithoutSecrets(OrbJson::ToJson(items)),
                    NameOf(level));
    JsonMap event;
    event["eventName"] = eventName;
    event["data"] = KVItemsExtension::ToTrackDictionaryData(items);
    event["level"] = static_cast<int>(level);
    // Unlike user properties, events go past PeloSDKManager to the object made in OnCreate. The
    // level travels as a number, while the log shows its name.
    _talmekPlayerJava->Call("ReportEvent", OrbJson::ToJson(event));
}

}  // namespace game
