/*
 * Gives the game one entry to whichever back end the settings call for, and turns the back end's
 * lasting callbacks into answers to single requests. A request first sets the callback it needs
 * and then calls the operation, since a back end may answer within the call. Videos take more
 * care: each has a shared VideoRequest that is answered once, by a result, a failure, a time limit
 * or a newer request. While a reward video is open, the time of the game stands still, and the
 * answer starts it again.
 */
#include "game/sdk/pelo/PeloSDKManager.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "engine/platform/Window.h"
#include "game/app/GameSetting.h"
#include "game/app/KeepAliveMarker.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/SdkLog.h"
#include "game/sdk/pelo/PeloAndroidInterface.h"
#include "game/sdk/pelo/PeloMiniGameInterface.h"
#include "game/sdk/pelo/PeloNoAdInterface.h"
#include "game/sdk/pelo/PeloSDKCallback.h"
#include "game/sdk/pelo/ToastMgr.h"

namespace game {

namespace {

// Callers may leave out any callback, and calling an empty std::function would throw.
void Call(const PeloAction& action) {
    if (action) action();
}

// A status other than these four calls nothing.
void Tell(const PeloAdCallbacks& callbacks, int status) {
    if (status == AdResult::AD_SHOW_SUCCESS) Call(callbacks.onShowSuccess);
    if (status == AdResult::AD_SHOW_FAILED) Call(callbacks.onShowFailed);
    if (status == AdResult::AD_CLICK) Call(callbacks.onClick);
    if (status == AdResult::AD_CLOSE) Call(callbacks.onClose);
}

// Splashes and banners are loaded when they are asked for, so that they fail by that too.
std::function<void(const AdResult&)> Handler(int adType, const PeloAdCallbacks& callbacks) {
    // A splash with AD_LOAD_FAILED thus calls onShowFailed, while an interstitial with the same
    // status calls nothing.
    const bool isLoaded = adType != AdResult::AD_TYPE_SPLASH && adType != AdResult::AD_TYPE_BANNER;
    // Captured by value, because the results come after the caller's own callbacks may be gone.
    return [adType, callbacks, isLoaded](const AdResult& result) {
        if (result.adType != adType) return;
        const bool hasFailed = !isLoaded && result.adStatus == AdResult::AD_LOAD_FAILED;
        Tell(callbacks, hasFailed ? AdResult::AD_SHOW_FAILED : result.adStatus);
    };
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- the instance

PeloSDKManager& PeloSDKManager::Instance() {
    // _instance is set before the rest of the setup, so a call of Instance() from within it finds
    // this one and does not make a second.
    if (!_instance) {
        _instance = Node::Make("PeloSDKManager")->Add<PeloSDKManager>();
        _instance->node->Add<KeepAliveMarker>();
        PeloSDKCallback::InitCallback();
        World::Persist(_instance->node);
    }
    return *_instance;
}

// The choice is made on first use and then kept; later changes of the settings do not matter.
// IsNoAd goes before IsTiKTok. If a constructor throws, backEnd stays empty and the next call
// tries again. GameSetting has to exist by the first call.
PeloSDKInterface& PeloSDKManager::_peloSDKInterface() {
    if (!backEnd) {
        const GameSetting* setting = GameSetting::Instance();
        if (setting->IsNoAd())
            backEnd = std::make_unique<PeloNoAdInterface>();
        else if (setting->IsTiKTok())
            backEnd = std::make_unique<PeloMiniGameInterface>();
        else
            backEnd = std::make_unique<PeloAndroidInterface>();
    }
    // May run before there is a manager, hence the check of _instance.
    SdkLog::Log("PeloSDKInterface:{}", _instance ? _instance->node->Name() : "");
    return *backEnd;
}

void PeloSDKManager::OnUpdate() {
    if (Application::Platform() == PlatformKind::Android && (Input::WentDown(Key::Escape) || Input::WentDown(Key::Home))) Exit();
}

// Losing the manager while the game runs ends the application. The two checks keep an ordinary
// shutdown from asking for it again.
void PeloSDKManager::OnDestroy() {
    if (!World::IsQuitting() && !Application::IsQuitting()) Application::Quit();
}

// ---------------------------------------------------------------------------------------------------- the player

void PeloSDKManager::Login() {
    SdkLog::Log("PeloSDK 1.4.0");
    // IsLogin is not set here but when the success is reported, so a second call before that
    // reaches the back end too.
    if (IsLogin) return engine::Log::Info("玩家已经登录");
    _peloSDKInterface().Login();
}

void PeloSDKManager::SwitchAccount() {
    if (!IsLogin) return engine::Log::Info("玩家未登录，请直接登录账号，无需切换账号");
    _peloSDKInterface().SwitchAccount();
}

void PeloSDKManager::LogOut() {
    if (IsLogin) _peloSDKInterface().LogOut();
}

// ---------------------------------------------------------------------------------------------------- advertisements

void PeloSDKManager::ShowSplash(const PeloAdCallbacks& callbacks) {
    // Assigning replaces the handler of an earlier splash, whose caller hears nothing more.
    _peloSDKInterface().OnSplashResult = Handler(AdResult::AD_TYPE_SPLASH, callbacks);
    _peloSDKInterface().ShowSplash();
}

void PeloSDKManager::ShowBanner(const std::string& position, const PeloAdCallbacks& callbacks) {
    _peloSDKInterface().OnBannerResult = Handler(AdResult::AD_TYPE_BANNER, callbacks);
    _peloSDKInterface().ShowBanner(position);
}

void PeloSDKManager::ShowInters(const PeloAdCallbacks& callbacks) {
    _peloSDKInterface().OnIntersResult = Handler(AdResult::AD_TYPE_INTERSTITIAL, callbacks);
    // Without an interstitial the caller hears onShowFailed at once, and the back end is not asked
    // to show one.
    IsInterFlag() ? _peloSDKInterface().ShowInters() : Call(callbacks.onShowFailed);
}

void PeloSDKManager::ShowBigNative(const PeloAdCallbacks& callbacks) {
    _peloSDKInterface().OnNativeResult = Handler(AdResult::AD_TYPE_NATIVEBIG, callbacks);
    IsBigNativeFlag() ? _peloSDKInterface().ShowBigNative() : Call(callbacks.onShowFailed);
}

void PeloSDKManager::ShowFloatIcon(float x, float y, const PeloAdCallbacks& callbacks) {
    _peloSDKInterface().OnFloatIconResult = Handler(AdResult::AD_TYPE_FLOAT_ICON, callbacks);
    getFloatIconFlag() ? _peloSDKInterface().ShowFloatIcon(x, y) : Call(callbacks.onShowFailed);
}

void PeloSDKManager::ShowNativeLucency(float x, float y, const PeloAdCallbacks& callbacks) {
    _peloSDKInterface().OnNativeLucencyResult = Handler(AdResult::AD_TYPE_NATIVE_LUCENCY, callbacks);
    getNativeLucencyFlag() ? _peloSDKInterface().ShowNativeLucency(x, y) : Call(callbacks.onShowFailed);
}

// ---------------------------------------------------------------------------------------------------- videos

void PeloSDKManager::VideoRequest::ResumeTime() {
    // Only a request that stopped time starts it again, and only once, so a late answer can't
    // disturb a stop made by something else.
    if (std::exchange(stopsTime, false)) Time::SetScale(1);
}

// The first answer counts. isAnswered is set before the callback runs, so neither a late timer nor
// a callback that leads back here can pay twice.
void PeloSDKManager::VideoRequest::Answer(bool isEarned) {
    ResumeTime();  // first: the callback may stop it anew
    if (!std::exchange(isAnswered, true)) Call(isEarned ? onRewardSuccess : onRewardFailed);
}

void PeloSDKManager::ShowReward(PeloAction onRewardSuccess, PeloAction onRewardFailed, const PeloAdCallbacks& callbacks) {
    auto request = std::make_shared<VideoRequest>(std::move(onRewardSuccess), std::move(onRewardFailed), callbacks);
    // Time is stopped only if there is a video to wait for. Hidden videos leave stopsTime alone.
    request->stopsTime = IsVideoFlag();
    ShowVideo(request, request->stopsTime, &PeloSDKInterface::ShowRewardVideo);
}

void PeloSDKManager::ShowHidenVideo(PeloAction onRewardSuccess, PeloAction onRewardFailed, const PeloAdCallbacks& callbacks) {
    auto request = std::make_shared<VideoRequest>(std::move(onRewardSuccess), std::move(onRewardFailed), callbacks);
    ShowVideo(request, IsHiddenVideoFlag(), &PeloSDKInterface::ShowHiddenVideo);
}

// The handlers and timers share the request, which keeps it alive until the last of them is gone.
// show is the operation of the back end that starts this kind of video.
void PeloSDKManager::ShowVideo(const Video& request, bool isThere, void (PeloSDKInterface::*show)()) {
    PeloSDKInterface& sdk = _peloSDKInterface();
    sdk.OnVideoResult = [this, request](const AdResult& result) { OnVideo(request, result); };
    sdk.OnRewardVideo = [this, request](const std::string& result) { OnReward(request, result); };
    // The new request is in place before the old one hears that it failed, as that callback may
    // ask for a video itself. Say B replaces A, and A's callback asks for C: C then replaces B and
    // answers it with false, and back here video is C, so B stops at the next line.
    if (const Video replaced = std::exchange(video, request)) replaced->Answer(false);
    if (video != request) return;  // replaced in its turn, by the callback of the one before

    if (!isThere) {
        Call(request->callbacks.onShowFailed);
        ToastMgr::Show("暂时没有广告！");
        return request->Answer(false);
    }
    // Has to come before the call: PeloNoAdInterface answers "1" within it, and Answer sets the
    // scale back to 1. Stopped afterwards, the game would stand still with no answer left to come.
    if (request->stopsTime) Time::SetScale(0);
    (sdk.*show)();
    // Covers a back end that never reports anything. Once the video was shown, this timer does
    // nothing.
    if (!request->isAnswered) Routines().Start(GiveUp(request, ShowLimit, true), {.owner = this});
}

void PeloSDKManager::OnVideo(const Video& request, const AdResult& result) {
    if (result.adType != AdResult::AD_TYPE_VIDEO) return;
    if (result.adStatus == AdResult::AD_SHOW_SUCCESS) request->isShown = true;
    // Time runs again before onShowFailed is called, so a callback that stops it keeps its stop.
    if (result.adStatus == AdResult::AD_SHOW_FAILED) request->ResumeTime();
    Tell(request->callbacks, result.adStatus);
    if (result.adStatus == AdResult::AD_SHOW_FAILED) request->Answer(false);
    // The reward may be reported after the video closes, so the request waits for ResultGrace. A
    // "1" in that time still pays; after it the request has failed.
    if (result.adStatus == AdResult::AD_CLOSE && !request->isAnswered)
        Routines().Start(GiveUp(request, ResultGrace, false), {.owner = this});
}

void PeloSDKManager::OnReward(const Video& request, const std::string& result) {
    // Any other text decides nothing: time goes on, and a proper result may still come within
    // ResultGrace.
    if (result == "1" || result == "0") return request->Answer(result == "1");
    request->ResumeTime();
    Routines().Start(GiveUp(request, ResultGrace, false), {.owner = this});
}

// Takes the request by value, so that it lives as long as the wait. Real seconds are needed since
// the scale of time may be 0 here. Answering a request that already has its answer changes
// nothing.
Routine PeloSDKManager::GiveUp(Video request, float seconds, bool unlessShown) {
    co_await RealSeconds(seconds);
    if (!unlessShown || !request->isShown) request->Answer(false);
}

// ---------------------------------------------------------------------------------------------------- archive, words, events

void PeloSDKManager::TellArchive(TextResult onResult) {
    // The three archive operations share this callback, so a reply goes to the handler of the
    // latest request. A reply that can't be read is logged, and onResult is not called.
    _peloSDKInterface().OnGameArchiveResult = [onResult = std::move(onResult)](const std::string& reply) {
        std::string archive;
        try {
            const auto object = OrbJsonObject::FromJson(reply);
            const JsonValue* member = object.Find("gameArchive");
            if (!member) throw JsonError("there is no gameArchive");
            archive = member->Text();
        } catch (const JsonError& error) {
            return engine::Log::Error("[PeloSDKManager] an archive of {} bytes can't be read: {}", reply.size(), error.what());
        }
        // Outside the try, so that a JsonError from the caller's own code is not reported as a
        // broken archive.
        if (onResult) onResult(archive);
    };
}

void PeloSDKManager::SetGameArchive(const std::string& key, const std::string& value, TextResult onResult) {
    TellArchive(std::move(onResult));
    _peloSDKInterface().SetGameArchive(key, value);
}

void PeloSDKManager::GetGameArchive(const std::string& key, TextResult onResult) {
    TellArchive(std::move(onResult));
    _peloSDKInterface().GetGameArchive(key);
}

void PeloSDKManager::ClearGameArchive(const std::string& key, TextResult onResult) {
    TellArchive(std::move(onResult));
    _peloSDKInterface().ClearGameArchive(key);
}

void PeloSDKManager::getGameObbRes(const std::string& request, TextResult onResult) {
    // Handed on as it came, without parsing. A newer request replaces this handler.
    _peloSDKInterface().OnResourceResult = [onResult](const std::string& reply) {
        if (onResult) onResult(reply);
    };
    _peloSDKInterface().GetGameObbRes(request);
}

void PeloSDKManager::GetBlockedWords(const std::string& text, std::function<void(bool, bool)> onResult) {
    _peloSDKInterface().OnBlockedWordsResult = [onResult](bool reqSuccess, bool isContain) {
        if (onResult) onResult(reqSuccess, isContain);
    };
    // An empty text is not sent as such: "default" is checked in its place, and the answer is
    // about that word.
    _peloSDKInterface().GetBlockedWords(text.empty() ? "default" : text);
}

void PeloSDKManager::UmCustomeEventDictionary(const std::string& eventId, const std::map<std::string, std::string>& data) {
    JsonMap members;
    for (const auto& [name, value] : data) members[name] = value;
    _peloSDKInterface().CustomEvent(eventId, OrbJson::ToJson(members));
}

int PeloSDKManager::getWidth() const {
    // The cast cuts off a fraction: 1079.6 becomes 1079.
    return static_cast<int>(Window::Size().x);
}

int PeloSDKManager::getHeight() const {
    return static_cast<int>(Window::Size().y);
}

}  // namespace game
