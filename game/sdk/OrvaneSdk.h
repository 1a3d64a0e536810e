// OrvaneSdk: the one door to the game's publisher: login, events, advertisements, and what PlatformServices offers.
//
//     OrvaneSdk& sdk = OrvaneSdk::Instance();
//     sdk.Login({}, {});
//     if (sdk.GetVideoFlag()) sdk.ShowVideo("chest", [] { OpenChest(); }, {});
//     sdk.DoEventMultiple("Chest", {"type", 3, "free", true});
//
// It makes the channel that AppConfig().CHANNEL names, and hands all calls to it; a channel calls back when it wants to, or
// within the call. Main thread; only listeners of the events may come from others.
#pragma once

#include <concepts>
#include <map>

#include "engine/scene/Node.h"
#include "game/sdk/PlatformServices.h"
#include "game/sdk/SdkEvent.h"
#include "game/sdk/config/AppChannel.h"

namespace game {

ENGINE_ENUM(CallBackCode, int32_t, IntersOnClose)
// Of an advertisement, the point that its place is meant for.
ENGINE_ENUM(PivotType, int32_t, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, BottomLeft,
            BottomCenter, BottomRight)

class OrvaneSdk final : public Component, public SdkLog, public PlatformServices {
public:
    // Made when it is first asked for, on a node that survives scene changes. Throws a std::runtime_error when there is no class
    // for the channel of this build; from then on it is there without a channel.
    static OrvaneSdk& Instance();
    static bool HasInstance() { return static_cast<bool>(_instance); }
    static void SetInstanceNull() { _instance = {}; }  // the next access makes a new one

    // Channels are made by the names of the binding table.
    template <std::derived_from<BaseSdk> T>
    static void RegisterChannel(const std::string& classFullName) {
        channelClasses[classFullName] = [] { return std::make_unique<T>(); };
    }

    struct SDKBindingItem {
        std::string ClassFullName;
        bool IsSupportCloudArchive;  // the channel has an archive of its own
        std::string Abbreviation;    // in the version code
    };
    static const std::map<AppChannel, SDKBindingItem> _SdkBindings;

    static inline SdkEvent<> OnVideoRewardSuccessEvent;
    static inline SdkEvent<bool> OnIOSPauseGameEvent;
    static inline SdkEvent<> OnRecordCompleteEvent;
    static inline SdkEvent<> OnCloudArchiveSyncBeginEvent, OnCloudArchiveSyncEndEvent;
    static inline bool UserPropertyIsEnable = true;  // off: nothing is told about the player

    static AppChannel Channel();
    static bool IsDevelopment() { return false; }
    // "1.0.0.230830_a_release"
    static std::string GetVersionCode();
    static bool UseLocalHostCloudArchiveServer();

    // ---- login
    void InitSdk(SdkAction success, SdkAction fail) { Tell(&BaseSdk::InitSdk, success, fail); }
    void Login(SdkAction success, SdkAction fail) { Tell(&BaseSdk::Login, success, fail); }
    void LoginGoogle(std::function<void(const std::string&, const std::string&)> success, SdkAction fail) {
        Tell(&BaseSdk::LoginGoogle, success, fail);
    }
    ChannelName GetChannelName() { return _sdk ? _sdk->GetChannelName() : ChannelName::Unknown; }
    bool HasMoreGame() { return _sdk && _sdk->HasMoreGame(); }
    void OpenMoreGame() { Tell(&BaseSdk::OpenMoreGame); }

    // ---- videos that bring the player something, and advertisements between two screens
    void ShowVideo(const std::string& sceneName, SdkAction success, SdkAction fail);
    bool GetVideoFlag() { return _sdk && _sdk->HasVideo(); }
    bool HasVideo();  // an old name of GetVideoFlag
    bool IsClickTriggerVideo() { return _sdk && _sdk->IsClickTriggerVideo(); }
    void ShowInters(const std::string& sceneName, SdkAction onClose);
    void ShowInterstitial(const std::string& sceneName, SdkAction onShow, SdkAction onClose);
    bool GetIntersFlag() { return _sdk && _sdk->HasInters(); }
    bool HasInters();  // an old name of GetIntersFlag
    // Only with a channel.
    void ShowRewardInters(const std::string& sceneName, SdkAction success, SdkAction fail) {
        RequiredSdk().ShowRewardInters(sceneName, success, fail);
    }
    bool GetRewardIntersFlag() { return RequiredSdk().HasRewardInters(); }
    bool HasRewardInters() { return RequiredSdk().HasRewardInters(); }

    // ---- banners, native advertisements and icons
    void ShowBanner(BannerType bannerType) { Tell(&BaseSdk::ShowBanner, bannerType); }
    void HideBanner() { Tell(&BaseSdk::HideBanner); }
    bool GetBigNativeFlag() { return _sdk && _sdk->HasBigNative(); }
    bool HasBigNative();  // an old name of GetBigNativeFlag
    void ShowBigNative(const std::string& scene = "unknown") { Tell(&BaseSdk::ShowBigNative, scene); }
    void HideBigNative() { Tell(&BaseSdk::HideBigNative); }
    void ShowFloatIconAd(float posX, float posY) { Tell(&BaseSdk::ShowFloatIconAd, posX, posY); }  // shares of the screen
    void HideFloatIcon() { Tell(&BaseSdk::HideFloatIcon); }
    bool GetNativeFlag() { return _sdk && _sdk->HasNative(); }
    void ShowNativeAd(const std::string& scene) { Tell(&BaseSdk::ShowNativeAd, scene); }
    void HideNative() { Tell(&BaseSdk::HideNative); }
    void ShowCustomAd(int type, float x, float y) { Tell(&BaseSdk::ShowCustomAd, type, x, y); }
    void HideCustomAd(int type) { Tell(&BaseSdk::HideCustomAd, type); }
    void ShowCustomAdPos(const std::string& sceneId, float pivotX, float pivotY, float x, float y) {
        Tell(&BaseSdk::ShowCustomAdPos, sceneId, pivotX, pivotY, x, y);
    }
    // A pivot that is none is a std::invalid_argument.
    void ShowCustomAdPos(const std::string& sceneId, PivotType pivot, float x, float y);
    void HideCustomAdPos(const std::string& sceneId) { Tell(&BaseSdk::HideCustomAdPos, sceneId); }
    bool GetTemplateAdFlag() { return _sdk && _sdk->GetTemplateAdFlag(); }
    void ShowTemplateAd(const std::string& scene) { Tell(&BaseSdk::ShowTemplateAd, scene); }
    void HideTemplateAd() { Tell(&BaseSdk::HideTemplateAd); }
    bool GetNativeIconFlag() { return _sdk && _sdk->GetNativeIconFlag(); }
    void ShowNativeIcon(const std::string& scene, float spx, float spy) { Tell(&BaseSdk::ShowNativeIcon, scene, spx, spy); }
    void HideNativeIcon() { Tell(&BaseSdk::HideNativeIcon); }
    bool GetNativeIcon2Flag() { return _sdk && _sdk->GetNativeIcon2Flag(); }
    void ShowNativeIcon2(const std::string& scene, float spx, float spy) { Tell(&BaseSdk::ShowNativeIcon2, scene, spx, spy); }
    void HideNativeIcon2() { Tell(&BaseSdk::HideNativeIcon2); }
    bool GetBlockFlag() { return _sdk && _sdk->GetBlockFlag(); }
    void ShowBlock(const std::string& scene) { Tell(&BaseSdk::ShowBlock, scene); }
    void HideBlock() { Tell(&BaseSdk::HideBlock); }
    bool GetNavigateBoxBannerFlag() { return _sdk && _sdk->GetNavigateBoxBannerFlag(); }
    void ShowNavigateBoxBanner(const std::string& scene) { Tell(&BaseSdk::ShowNavigateBoxBanner, scene); }
    void HideNavigateBoxBanner() { Tell(&BaseSdk::HideNavigateBoxBanner); }
    bool GetPatchAdFlag() { return _sdk && _sdk->GetPatchAdFlag(); }
    void ShowPatchAd(const std::string& scene, PatchAdType type, float xNormalize, float yNormalize, float widthNormalize,
                     float heightNormalize) {
        Tell(&BaseSdk::ShowPatchAd, scene, type, xNormalize, yNormalize, widthNormalize, heightNormalize);
    }
    void HidePatchAd() { Tell(&BaseSdk::HidePatchAd); }
    void SetADLoadingState(bool isOn) { Tell(&BaseSdk::SetADLoadingState, isOn); }

    // ---- events. Lists hold keys and values by turns; what has no key or no partner is left out, and a key that comes twice is
    // a std::invalid_argument. No value counts as 1.
    void DotEvent(const std::string& eventName, const std::string& field, const JsonValue& value, EventLevel level) {
        Track(eventName, field, value, level);
    }
    void Track(const std::string& eventName, const std::string& field, const JsonValue& value, EventLevel level);
    // The log shows them at DLevel3.
    void Track(const std::string& eventName, const KVItems& items, EventLevel level);
    void DoEventMultiple(const std::string& eventName, const JsonList& keyValues) {
        Track(eventName, ObjectsToKvItems(keyValues), EventLevel::Level_0);
    }
    void DoEventMultiple(const std::string& eventName, const KVItems& items, EventLevel level) { Track(eventName, items, level); }
    void DoEventMultipleWithLevel(const std::string& eventName, EventLevel level, const JsonList& keyValues) {
        Track(eventName, ObjectsToKvItems(keyValues), level);
    }
    void TrackSpecial(SpecialEventName eventName, const KVItems& items, EventLevel level) {
        Tell(&BaseSdk::TrackSpecial, eventName, items, level);
    }
    void UmaTrackEvent(const std::string& eventId) {
        if (_sdk) _sdk->UmaTrackEvent(eventId);
    }
    void UmaTrackEvent(const std::string& eventId, const JsonList& keyValues) {
        if (_sdk) _sdk->UmaTrackEvent(eventId, keyValues);
    }
    static KVItems ObjectsToKvItems(const JsonList& keyValues);

    // ---- what the publisher knows of the player
    void SetUserProperty(const JsonList& data) {
        if (UserPropertyIsEnable) TrackUserProperty(ObjectsToKvItems(data));
    }
    void SetUserProperty(const KVItems& items) { TrackUserProperty(items); }
    void TrackUserProperty(const std::string& property, const JsonValue& value);
    void TrackUserProperty(const KVItems& items);

    // ---- for channels that don't call back by themselves: these call what the last request has brought along
    void OnRewardVideoCallBack(bool success) { success ? InvokeVideoSuccess() : InvokeVideoFail(); }
    void InvokeVideoSuccess();
    void InvokeVideoFail();
    void OnExtraCallBack(CallBackCode code, const std::string& data);
    static void InvokeIOSPauseEvent(bool isPause) { OnIOSPauseGameEvent.Invoke(isPause); }
    void InvokeOnCloudArchiveSyncBegin() override { OnCloudArchiveSyncBeginEvent.Invoke(); }
    void InvokeOnCloudArchiveSyncEnd() override { OnCloudArchiveSyncEndEvent.Invoke(); }

    // ---- what takes its time. Never within the call, and not any more once this has ended.
    // Seconds of the game.
    void WaitTo(float time, SdkAction callback);
    void StartDelayedCallback(float delay, SdkAction callback);
    // A JSON object from the web; empty when there is none. `timeOut` in seconds, 0: that of the request.
    void LoadCdnConfig(const std::string& url, SdkResult<JsonMap> complete, int timeOut);
    // The text of the channel, or an empty one when it takes longer than `timeOut` seconds. At once without a channel.
    void RequestRemoteConfig(SdkResult<std::string> complete, float timeOut);
    static int64_t TimeStampNow();  // seconds since 1970

private:
    void Init();
    void BuildSdkInstance();

    static inline Ref<OrvaneSdk> _instance;
    static inline std::map<std::string, std::function<std::unique_ptr<BaseSdk>()>> channelClasses;

    SdkAction _videoSuccess, _videoFail;  // of the last video
    SdkAction _intersClose;               // of the last advertisement between two screens
};

}  // namespace game
