// BaseSdk: a channel, through which the game reaches its publisher. The base of all of them.
//
//     class ShopSdk final : public BaseSdk {
//         void OnCreate() override { ... }
//         void InitSdk(SdkAction success, SdkAction fail) override { ... }
//         bool HasVideo() override { return shop.HasVideo(); }
//     };
//
// A channel overrides what its publisher can do. All else answers at once: a question with no, a request through its failure
// callback, and an action does nothing, unless it says otherwise. SdkLog tells of each such call. Callbacks may be empty.
#pragma once

#include <fmt/ranges.h>

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Object.h"
#include "engine/platform/Window.h"
#include "game/app/services/SdkService.h"
#include "game/sdk/EventLevel.h"
#include "game/sdk/KVItems.h"
#include "game/sdk/SdkLog.h"
#include "game/sdk/SimpleWeChatClubBtn.h"
#include "game/sdk/archive/CloudArchiveRecords.h"
#include "game/sdk/records/PlatformRecords.h"
#include "game/sdk/records/PushRecords.h"
#include "game/sdk/records/RankRecords.h"
#include "game/sdk/records/VideoRank.h"

namespace game {

// Whether it was done, and what there is to say about it.
using SdkAnswer = std::function<void(bool done, const std::string& text)>;
using SdkTexts = std::vector<std::string>;

class OrbHttpClient;

// Default answers go through a few private helpers: Skip logs and does nothing, No gives false,
// Answer gives a fixed value, and Refuse calls a callback. Being private, they can't be called
// from a channel, which has to log through SdkLog itself. Refusals run their callback before the
// method returns, so a caller must have its own state ready before it asks.
class BaseSdk {
public:
    BaseSdk() = default;
    // Virtual, so that deleting a channel through a BaseSdk pointer also runs the channel's own
    // destructor. The body is in BaseSdk.cpp, because ending the web client needs its full type.
    virtual ~BaseSdk();
    // A copy would hold the same web client, and the first of the two to end would destroy it for
    // the other.
    BaseSdk(const BaseSdk&) = delete;
    BaseSdk& operator=(const BaseSdk&) = delete;

    // ---- creation and login
    virtual void OnCreate() = 0;  // once, right after it was made
    // Has no default, so each concrete channel must decide which of the two callbacks it calls,
    // and when.
    virtual void InitSdk(SdkAction success, SdkAction fail) = 0;
    // Both keep silent: a channel without a login calls neither callback.
    virtual void LoginGoogle(std::function<void(const std::string& id, const std::string& secret)>, SdkAction /*fail*/) {
        Skip("LoginGoogle");
    }
    // A caller that waits for one of these callbacks before it goes on would wait forever on a
    // channel without a login.
    virtual void Login(SdkAction /*success*/, SdkAction /*fail*/) { Skip("Login"); }

    // ---- videos that bring the player something, and advertisements between two screens
    virtual void ShowVideo(const std::string& sceneName, SdkAction /*success*/, SdkAction fail) {
        // The success callback stays untouched, so by default no reward is given. The scene name
        // is merely logged; this kind of callback takes no text.
        Refuse("ShowVideo", fail, sceneName);
    }
    // Independent of ShowVideo: a channel that overrides only the showing still answers no here,
    // so the two should be overridden together.
    virtual bool HasVideo() { return No("HasVideo"); }
    virtual bool IsClickTriggerVideo() { return No("IsClickTriggerVideo"); }
    virtual bool HasInters() { return No("HasInters"); }
    // Closes at once, as does the next.
    virtual void ShowInters(const std::string& scene, SdkAction onClose) { Refuse("ShowInters", onClose, scene); }
    // Unlike ShowInters it has two callbacks, and the default runs both of them.
    virtual void ShowInterstitial(const std::string& sceneName, SdkAction onShow, SdkAction onClose);
    virtual void ShowRewardInters(const std::string& sceneName, SdkAction /*success*/, SdkAction fail) {
        // Goes to fail, where ShowInters goes to onClose: here the caller must learn that the
        // player has earned nothing.
        Refuse("ShowRewardInters", fail, sceneName);
    }
    virtual bool HasRewardInters() { return No("HasRewardInters"); }

    // ---- banners, native advertisements and icons
    virtual void ShowBanner(BannerType bannerType) { Skip("ShowBanner", bannerType); }
    virtual void HideBanner() { Skip("HideBanner"); }
    virtual bool HasBigNative() { return No("HasBigNative"); }
    virtual void HideBigNative() { Skip("HideBigNative"); }
    virtual void ShowBigNative(const std::string& scene) { Skip("ShowBigNative", scene); }
    virtual bool HasNative() { return No("HasNative"); }
    virtual void ShowNativeAd(const std::string& scene) { Skip("ShowNativeAd", scene); }
    virtual void HideNative() { Skip("HideNative"); }
    virtual void ShowFloatIconAd(float posX, float posY) { Skip("ShowFloatIconAd", posX, posY); }
    virtual void HideFloatIcon() { Skip("HideFloatIcon"); }
    virtual void ShowCustomAd(int type, float x, float y) { Skip("ShowCustomAd", type, x, y); }
    virtual void HideCustomAd(int type) { Skip("HideCustomAd", type); }
    virtual void ShowCustomAdPos(const std::string& sceneId, float pivotX, float pivotY, float x, float y) {
        Skip("ShowCustomAdPos", sceneId, pivotX, pivotY, x, y);
    }
    virtual void HideCustomAdPos(const std::string& sceneId) { Skip("HideCustomAdPos", sceneId); }
    virtual bool GetTemplateAdFlag() { return No("GetTemplateAdFlag"); }
    virtual void ShowTemplateAd(const std::string& scene) { Skip("ShowTemplateAd", scene); }
    virtual void HideTemplateAd() { Skip("HideTemplateAd"); }
    virtual bool GetNativeIconFlag() { return No("GetNativeIconFlag"); }
    virtual void ShowNativeIcon(const std::string& scene, float spx, float spy) { Skip("ShowNativeIcon", scene, spx, spy); }
    virtual void HideNativeIcon() { Skip("HideNativeIcon"); }
    virtual bool GetNativeIcon2Flag() { return No("GetNativeIcon2Flag"); }
    virtual void ShowNativeIcon2(const std::string& scene, float spx, float spy) { Skip("ShowNativeIcon2", scene, spx, spy); }
    virtual void HideNativeIcon2() { Skip("HideNativeIcon2"); }
    virtual bool GetBlockFlag() { return No("GetBlockFlag"); }
    virtual void ShowBlock(const std::string& scene) { Skip("ShowBlock", scene); }
    virtual void HideBlock() { Skip("HideBlock"); }
    virtual bool GetNavigateBoxBannerFlag() { return No("GetNavigateBoxBannerFlag"); }
    virtual void ShowNavigateBoxBanner(const std::string& scene) { Skip("ShowNavigateBoxBanner", scene); }
    virtual void HideNavigateBoxBanner() { Skip("HideNavigateBoxBanner"); }
    virtual bool GetPatchAdFlag() { return No("GetPatchAdFlag"); }
    virtual void ShowPatchAd(const std::string& scene, PatchAdType type, float xNormalize, float yNormalize, float widthNormalize,
                             float heightNormalize) {
        // The type is written to the log by its name, the four measures as plain numbers.
        Skip("ShowPatchAd", scene, type, xNormalize, yNormalize, widthNormalize, heightNormalize);
    }
    virtual void HidePatchAd() { Skip("HidePatchAd"); }
    virtual void SetADLoadingState(bool isOn) { Skip("SetADLoadingState", isOn); }

    // ---- the end of the game, its shop and its other games
    virtual bool IsSupportExitRetention() { return No("IsSupportExitRetention"); }
    virtual void PopUpExitRetention() { Skip("PopUpExitRetention"); }
    virtual bool HasExit() { return No("HasExit"); }
    virtual void Exit();  // ends the program
    // The value by which callers can tell channels apart; one that doesn't override it shows up as
    // Unknown.
    virtual ChannelName GetChannelName() { return Answer("GetChannelName", ChannelName::Unknown); }
    virtual bool HasGameCounsel() { return No("HasGameCounsel"); }
    virtual void OpenReview() { Skip("OpenReview"); }
    virtual void OpenNativeReview() { Skip("OpenNativeReview"); }
    virtual void OpenStore(const std::string& pkm) { Skip("OpenStore", pkm); }
    virtual bool HasMoreGame() { return No("HasMoreGame"); }
    virtual void OpenMoreGame() { Skip("OpenMoreGame"); }
    virtual bool IsAvailableNewVersion() { return No("IsAvailableNewVersion"); }
    virtual void StartUpdateNewVersion() { Skip("StartUpdateNewVersion"); }

    // ---- the device. It is known by a random id that was made for this installation.
    virtual std::string GetNetWorkCountryIso() { return Answer<std::string>("GetNetWorkCountryIso", "unknown"); }
    virtual DeviceType GetDeviceType();
    virtual NetworkType GetNetworkType();
    // This method, the next two and the first field of GetDeviceInfo give the same id by default,
    // so code must not expect them to differ. A channel whose publisher has accounts has to
    // override those that should name the account.
    virtual std::string GetSDKUserID();
    virtual std::string GetSdkUID();
    virtual std::string GetDeviceUniqueID();
    virtual DeviceInfo GetDeviceInfo();
    virtual Vector2 GetMiniGameScreenSize();  // pixels
    // In contrast to the ids, the area found is written to the log together with its name.
    virtual Window::Area GetSafeArea();
    virtual void OpenWifiSettings() { Skip("OpenWifiSettings"); }
    virtual void OpenPhoneSettings() { Skip("OpenPhoneSettings"); }
    virtual void PhoneVibrate(const std::string& type) { Skip("PhoneVibrate", type); }

    // ---- recording the screen
    virtual bool CanRecord() { return No("CanRecord"); }
    virtual bool StartRecord() { return No("StartRecord"); }
    virtual bool StopRecord() { return No("StopRecord"); }
    // The value 0 fits the other defaults of this group, by which a recording never starts.
    virtual float GetRecordDuration() { return Answer("GetRecordDuration", 0.0f); }  // seconds
    virtual bool CanShareRecord() { return No("CanShareRecord"); }
    virtual void ShareRecord(SdkAction /*success*/, SdkFailure fail, SdkAction /*cancel*/, const std::string& title,
                             const SdkTexts& topics) {
        // The text "no support" goes both to the log and to fail. Neither success nor cancel is
        // called, so a caller must do its tidying up in fail too.
        Refuse("ShareRecord", fail, "no support", title, topics);
    }
    virtual void ClearRecord() { Skip("ClearRecord"); }

    // ---- customer service and short ways into the game
    virtual void OpenCustomerServiceConversation(SdkAction /*success*/, SdkAction fail) {
        Refuse("OpenCustomerServiceConversation", fail);
    }
    virtual bool HasCustomerServiceConversation() { return No("HasCustomerServiceConversation"); }
    virtual void OpenCustomerService(SdkAction /*success*/, SdkAction fail) { Refuse("OpenCustomerService", fail); }
    virtual bool HasCustomerService() { return No("HasCustomerService"); }
    virtual bool IsSupportShortcut() { return No("IsSupportShortcut"); }
    virtual void CreateShortcut(SdkAction /*success*/, SdkAction fail) { Refuse("CreateShortcut", fail); }
    virtual bool IsSupportCommonUse() { return No("IsSupportCommonUse"); }
    virtual void AddCommonUse(SdkAction /*success*/, SdkAction fail) { Refuse("AddCommonUse", fail); }
    virtual bool IsEnterFromSidebar() { return No("IsEnterFromSidebar"); }
    virtual bool IsSupportSidebar() { return No("IsSupportSidebar"); }
    // The texts differ from method to method: "not support" here, "no support" elsewhere, and
    // empty for snapshots. They are meant for reading, so code should not compare them.
    virtual void NavigateToSidebar(SdkAction /*success*/, SdkFailure fail) { Refuse("NavigateToSidebar", fail, "not support"); }
    virtual void SkipSubscribePage() { Skip("SkipSubscribePage"); }

    // ---- events, and what the publisher knows of a player. Lists hold keys and values by turns.
    virtual void DotEvent(const std::string& eventName, const std::string& field, const std::string& value, EventLevel level) {
        Skip("DotEvent", eventName, field, value, level);
    }
    // The type of value picks one of the three overloads. A plain 1.5 is a double, which converts
    // equally well to int and to float, so the call won't compile; write 1.5f.
    virtual void DotEvent(const std::string& eventName, const std::string& field, int value, EventLevel level) {
        Skip("DotEvent", eventName, field, value, level);
    }
    // A channel that overrides one of the three hides the other two for calls made through its own
    // type. Calls through BaseSdk still find them all.
    virtual void DotEvent(const std::string& eventName, const std::string& field, float value, EventLevel level) {
        Skip("DotEvent", eventName, field, value, level);
    }
    virtual void DoEventMultipleWithLevel(const std::string& eventName, EventLevel level, const JsonList& keyValues) {
        // Lists are logged as JSON, after SdkLog has taken the secrets out.
        Skip("DoEventMultipleWithLevel", eventName, level, keyValues);
    }
    virtual void DoEventMultiple(const std::string& eventName, const JsonList& keyValues) {
        Skip("DoEventMultiple", eventName, keyValues);
    }
    // Shares its name with the overload above, but has a level as well; a channel that overrides
    // one of them leaves the other at its default, which does nothing.
    virtual void DoEventMultiple(const std::string& eventName, const KVItems& items, EventLevel level) {
        Skip("DoEventMultiple", eventName, items, level);
    }
    // The two overloads are independent, so a channel has to override both if it is to accept
    // lists as well as KVItems.
    virtual void SetUserProperty(const JsonList& data) { Skip("SetUserProperty", data); }
    virtual void SetUserProperty(const KVItems& items) { Skip("SetUserProperty", items); }
    virtual void TrackUserProperty(const KVItems& items) { Skip("TrackUserProperty", items); }
    virtual void Track(const std::string& eventName, const KVItems& items, EventLevel level) {
        Skip("Track", eventName, items, level);
    }
    virtual void TrackSpecial(SpecialEventName eventName, const KVItems& items, EventLevel level) {
        Skip("TrackSpecial", eventName, items, level);
    }
    virtual void UmaTrackEvent(const std::string& eventId) { Skip("UmaTrackEvent", eventId); }
    // A channel that counts events has to override this one beside the plain form, for neither
    // calls the other.
    virtual void UmaTrackEvent(const std::string& eventId, const JsonList& keyValues) {
        Skip("UmaTrackEvent", eventId, keyValues);
    }

    // ---- sharing, friends and ranking lists
    virtual void Share(const JsonMap& dictionary, SdkAction success,
                       std::function<void(int code, const std::string& error)> fail);
    virtual void ShareApp(const std::string& title, const std::string& imageUrl, const std::string& imageUrlId,
                          SdkAction /*result*/) {
        // The result callback is never called, so a caller must not make its next step depend on
        // it.
        Skip("ShareApp", title, imageUrl, imageUrlId);
    }
    virtual void SetShareStyle(const std::string& title, const std::string& imageUrl, const std::string& imageUrlId) {
        Skip("SetShareStyle", title, imageUrl, imageUrlId);
    }
    virtual void ShareAppWithQuery(const std::string& title, const std::string& imageUrl, const std::string& imageUrlId,
                                   const std::string& /*query*/, SdkAction /*success*/) {
        // The query is left out of the log, and success never comes.
        Skip("ShareAppWithQuery", title, imageUrl, imageUrlId);
    }
    virtual void ShareAppWithTask(const std::string& title, const std::string& imageUrl, const std::string& imageUrlId,
                                  const std::string& taskId, const std::string& /*ext*/, SdkAction /*success*/) {
        // The task's id is logged, ext is not. There is no failure callback, so a refusal can't be
        // noticed by the caller.
        Skip("ShareAppWithTask", title, imageUrl, imageUrlId, taskId);
    }
    // Never none. Pixels.
    virtual std::shared_ptr<IWeChatClubBtn> CreateWeChatClubButton(int left, int top, int width, int height,
                                                                   const std::string& imageUrl);
    virtual void GetWechatClubData(const std::vector<std::pair<int64_t, std::string>>& /*dataTypeList*/,
                                   SdkResult<std::vector<GameClubDataByType>> /*success*/, SdkFailure fail) {
        Refuse("GetWechatClubData", fail, "no support");
    }
    virtual void UploadShareTask(const std::string& taskId, const std::string& /*fromUid*/, const std::string& /*ext*/,
                                 SdkAction /*success*/, SdkFailure fail) {
        // Only the task's id is logged; fromUid and ext are left out.
        Refuse("UploadShareTask", fail, "not support", taskId);
    }
    virtual void GetShareTaskDetail(const std::string& taskId, SdkResult<std::vector<ShareTaskDetailInfo>> /*success*/,
                                    SdkFailure fail) {
        Refuse("GetShareTaskDetail", fail, "not support", taskId);
    }
    virtual void GetRankData(const RankData& rankData, SdkResult<std::vector<RankResponseInfo>> /*success*/, SdkFailure fail) {
        // Fails instead of giving an empty list, so a caller can tell a channel without rankings
        // from a ranking without players.
        Refuse("GetRankData", fail, "no support", rankData.rankId);
    }
    virtual void UploadUserRankData(const UpScore& upScore, SdkAction /*success*/, SdkFailure fail) {
        Refuse("UploadUserRankData", fail, "no support", upScore.rankId, upScore.score);
    }
    // Both rank methods report through a single callback: by default done is false and the text
    // names the method.
    virtual void SetImRankData(const ImRankData& imRankData, SdkAnswer action);
    virtual void ShowImRankList(const ImRankListInfo& imRankListInfo, SdkAnswer action);

    // ---- the players' videos of this game
    virtual bool CanShareVideoToRank() { return No("CanShareVideoToRank"); }
    virtual void ShareVideoToRank(const std::string& title, const std::string& desc, const std::string& tag,
                                  const SdkTexts& topics, SdkResult<ShareAppSuccessResult> /*success*/, SdkFailure fail,
                                  SdkAction /*cancel*/) {
        // The five texts and lists after the callback are split: "not support" goes to fail, and
        // the title, description, tag and topics go to the log.
        Refuse("ShareVideoToRank", fail, "not support", title, desc, tag, topics);
    }
    virtual void RequestVideoLikeRank(const std::string& tag, SdkResult<OrvaneHttpModel::VideoRankRsp> /*success*/,
                                      SdkFailure fail, int numOfTop, int rankType, bool showToast) {
        Refuse("RequestVideoLikeRank", fail, "not support", tag, numOfTop, rankType, showToast);
    }
    virtual void RequestVideoTimeRank(const std::string& tag, SdkResult<OrvaneHttpModel::VideoRankRsp> /*success*/,
                                      SdkFailure fail, int numOfTop, bool showToast) {
        Refuse("RequestVideoTimeRank", fail, "not support", tag, numOfTop, showToast);
    }
    // By default fail runs and then complete, so work that belongs to both outcomes should stand
    // in complete alone.
    virtual void NavigateToVideoView(const std::string& videoId, SdkAction success, SdkAction fail, SdkAction complete);

    // ---- archives of the channel
    virtual void CloudArchive_Initialize(SdkAction success, SdkFailure /*fail*/) { Refuse("CloudArchive_Initialize", success); }
    // CloudArchive_Initialize calls success by default, so its success doesn't prove that there
    // are archives. This method and CloudArchive_GetData are where a caller finds out, through
    // fail.
    virtual void CloudArchive_GetKeys(ArchiveKeysSuccess /*success*/, SdkFailure fail) {
        Refuse("CloudArchive_GetKeys", fail, "no support");
    }
    virtual void CloudArchive_GetData(const std::string& key, ArchiveDataSuccess /*success*/, SdkFailure fail) {
        Refuse("CloudArchive_GetData", fail, "no support", key);
    }
    virtual void CloudArchive_SetData(const std::string& key, int64_t version, const std::string& content) {
        // The size stands in the log in place of the content. No callback exists, so a caller
        // isn't told that nothing was stored.
        Skip("CloudArchive_SetData", key, version, content.size());
    }
    virtual void CloudArchive_UploadSync() { Skip("CloudArchive_UploadSync"); }

    // ---- other games that the publisher recommends, and its platform
    virtual void MPush_ReqItems(const std::string& planId, int count, SdkResult<MPushReqItemsData> /*success*/, SdkFailure fail) {
        Refuse("MPush_ReqItems", fail, "no support", planId, count);
    }
    virtual void MPush_ClickItem(const MPushContent& content, SdkAction /*success*/, SdkFailure fail) {
        // Of the content only the name is logged.
        Refuse("MPush_ClickItem", fail, "no support", content.name);
    }
    virtual void ZURApi_User(const std::string& route, const JsonValue& /*body*/, SdkResult<ZURApiResponse> /*response*/,
                             SdkFailure fail) {
        // The body is left out of the log; the route alone is written.
        Refuse("ZURApi_User", fail, "no support", route);
    }
    virtual bool IsRequirePushPermission() { return No("IsRequirePushPermission"); }
    virtual void OpenPush() { Skip("OpenPush"); }
    virtual std::string GetPushRewardMessage(const std::string& key) {
        // The type is given explicitly, since from "" alone Result would be deduced as const
        // char*. The key comes after the result and so is just logged.
        return Answer<std::string>("GetPushRewardMessage", "", key);
    }
    // An empty list by default, which callers can walk through without a special case.
    virtual std::vector<CrossInfo> GetCrossList(const std::string& type, int count);
    virtual void CrossAction(CrossActionType action, const CrossInfo& crossInfo, const std::string& sceneId) {
        Skip("CrossAction", action, crossInfo.name, sceneId);
    }
    virtual std::string GetCrossRewardMessage(const std::string& key) {
        return Answer<std::string>("GetCrossRewardMessage", "", key);
    }

    // ---- configuration, privacy and switches
    virtual void RequestRemoteConfig(SdkResult<std::string> complete) { Refuse("RequestRemoteConfig", complete, ""); }
    virtual void GetGameJson(const std::string& matchVersion, SdkResult<std::string> /*onDataReceived*/) {
        // The callback is never called. RequestRemoteConfig differs: it hands over an empty text
        // at once.
        Skip("GetGameJson", matchVersion);
    }
    virtual bool GetSpecialGameSwitch() { return No("GetSpecialGameSwitch"); }
    // Its fail takes no text, so the reason can be found in the log alone.
    virtual void GetFeatureWhitelist(SdkResult<SdkTexts> /*success*/, SdkAction fail) { Refuse("GetFeatureWhitelist", fail); }
    virtual void ShowPrivacy() { Skip("ShowPrivacy"); }
    virtual bool IsEURegion() { return No("IsEURegion"); }
    virtual bool IsSupportPrivacyBtn() { return No("IsSupportPrivacyBtn"); }
    virtual void GetSubsidyInfo(SdkResult<JsonMap> /*success*/, SdkFailure fail) {
        Refuse("GetSubsidyInfo", fail, "not support");
    }

    // ---- the web. Answers come in a later frame, and none comes any more when the channel has ended.
    // `timeOut` in seconds.
    virtual void HttpPost(const std::string& url, const std::string& data, HttpPostSuccess success, SdkFailure fail,
                          const HttpHeaders& header, int timeOut);
    // Shares the client with HttpPost, so both kinds of request end together with the channel.
    virtual void HttpGet(const std::string& url, HttpGetSuccess success, SdkFailure fail, const HttpHeaders& header, int timeOut);
    // Whether this build is for markets outside of mainland China.
    virtual bool IsSeaApp();
    // Seconds since 1970, as the publisher's servers count them.
    virtual void GetNTP(std::function<void(int64_t seconds)> success, SdkFailure fail);
    // The player's address on the internet, "127.0.0.1" where nobody knows it.
    virtual void GetIp(SdkResult<std::string> success, SdkFailure fail);
    // Where the player is. Outside of mainland China nobody is asked.
    virtual void GetArea(SdkResult<AreaData> success, SdkFailure fail);
    // Made when it is first asked for; it survives scene changes.
    game::OrbHttpClient* OrbHttpClient();

    // ---- music and notes. Notes come with the layer's own ToastGUI; the result is their number.
    virtual void PlayMiniGameBgm(const std::string& url) { Skip("PlayMiniGameBgm", url); }
    virtual void StopMiniGameBgm() { Skip("StopMiniGameBgm"); }
    // The default really shows the note, unlike most methods of this class, and returns what
    // ToastGUI gives.
    virtual int ShowToast(const std::string& text, bool blocksRaycasts, float duration);

    // ---- files that were shipped with the program, and packs that come later
    virtual SdkTexts GetAAAndroidBundleFiles();
    virtual SdkTexts GetAndroidAssetsFiles(const std::string& dir);  // none but on Android
    virtual void RequestAssetDelivery(const std::string& packName,
                                      std::function<void(const std::string&, const std::string&)> action);
    // An empty path means that there is no such pack here; callers have to check for it before
    // they open anything.
    virtual std::string GetAssetPath(const std::string& packName) { return Answer<std::string>("GetAssetPath", "", packName); }
    virtual void RemovePack(const std::string& packName) { Skip("RemovePack", packName); }
    virtual void CancelPack(const std::string& packName) { Skip("CancelPack", packName); }

    // ---- games that were left and go on elsewhere
    virtual void StartSnapshot(SdkResult<SnapshotPlayerInfo> /*success*/, SdkFailure fail) { Refuse("StartSnapshot", fail, ""); }
    // The error handed to fail is an empty text, so callers must take the call itself as the
    // failure and not look at the text.
    virtual void LoadSnapshot(SdkResult<std::string> /*success*/, SdkFailure fail) { Refuse("LoadSnapshot", fail, ""); }
    virtual void SaveSnapshot(const std::string& data, SdkAction /*success*/, SdkFailure fail) {
        // The size of the data is logged, never the data.
        Refuse("SaveSnapshot", fail, "", data.size());
    }

private:
    // Only the branch that fits T is compiled, which is why if constexpr is needed: NameOf isn't
    // asked to accept a number. Any other type must be one that fmt can format, or the build
    // stops; lists of texts work through fmt/ranges.h. Plain strings are written unchanged, so a
    // caller has to leave out what belongs in no log.
    template <class T>
    static std::string ToText(const T& value) {
        if constexpr (NamedEnum<T>)
            return NameOf(value);
        else if constexpr (std::is_same_v<T, JsonMap> || std::is_same_v<T, JsonList>)
            return SdkLog::WithoutSecrets(JsonValue(value).ToJson());
        else
            return fmt::format("{}", value);
    }
    template <class... Arguments>
    static void Note(const char* operation, const char* what, const Arguments&... arguments) {
        // Returns before any text is built, so the many default answers cost little when the log
        // is off.
        if (!SdkLog::LOG_MODE) return;
        // Each argument gets a space before it, from left to right: HideCustomAd(3) ends as
        // "[BaseSdk] HideCustomAd 空实现！ 3".
        std::string line;
        ((line += " " + ToText(arguments)), ...);
        SdkLog::Log("[BaseSdk] {} {}{}", operation, what, line);
    }

    // For actions whose caller expects no answer. A method that has a failure callback should use
    // Refuse, or its caller would hear nothing.
    template <class... Arguments>
    static void Skip(const char* operation, const Arguments&... arguments) {
        Note(operation, "空实现！", arguments...);
    }
    // Returns the answer as well as logging it, so a yes-or-no method needs just one line.
    template <class... Arguments>
    static bool No(const char* operation, const Arguments&... arguments) {
        Note(operation, "不支持！返回false", arguments...);
        return false;
    }
    // The result itself is written to the log, ahead of the arguments. That is why the methods
    // that give the device's id use Note and return the value on their own.
    template <class Result, class... Arguments>
    static Result Answer(const char* operation, Result result, const Arguments&... arguments) {
        Note(operation, "未实现！返回", result, arguments...);
        return result;
    }
    // The note comes first, so the log shows the refusal before anything the callback writes. An
    // empty callback is skipped.
    template <class... Arguments>
    static void Refuse(const char* operation, const SdkAction& callback, const Arguments&... arguments) {
        Note(operation, "不支持！", arguments...);
        if (callback) callback();
    }
    // The kind of callback picks the overload. Here the first text after it is the error, which
    // goes to the caller and to the log; in the overload above whatever follows the callback is
    // just logged.
    template <class... Arguments>
    static void Refuse(const char* operation, const SdkFailure& callback, const std::string& error,
                       const Arguments&... arguments) {
        Note(operation, "不支持！", error, arguments...);
        if (callback) callback(error);
    }

    // Empty until OrbHttpClient() is first called, so a channel that never uses the web makes no
    // client. Code should go through that method and not read this field, which may still be
    // empty.
    Ref<game::OrbHttpClient> _httpClient;
};

}  // namespace game
