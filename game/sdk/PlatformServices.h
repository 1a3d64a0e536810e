// PlatformServices: what a channel offers besides login, events and advertisements. A part of OrvaneSdk.
//
// Without a channel questions are answered with no, and actions do nothing; the web, the archive and notes work all the same.
// Operations below "only with a channel" throw a std::logic_error without one.
#pragma once

#include "game/sdk/DemoSdk.h"
#include "game/sdk/FacadeService.h"

namespace game {

// The declaration is enough for the Ref below; the calls to the server stand in the .cpp, which
// includes the full class.
class LocalHostCloudArchiveServer;

// Hands calls to the channel in three ways, which differ in what happens without one. Tell drops
// the call, Sdk() turns to the built-in DemoSdk, and RequiredSdk() throws. Which of them a method
// uses decides whether its callbacks can be counted on, so changing it changes what callers see.
class PlatformServices : public FacadeService {
public:
    // ---- the end of the game, and its shop
    bool HasExit() { return _sdk && _sdk->HasExit(); }
    void Exit() { Tell(&BaseSdk::Exit); }
    // The test of _sdk has to stand on the left: && then skips the call when there is no channel,
    // and no null pointer is followed. The other questions of this form rely on the same order.
    bool IsSupportExitRetention() { return _sdk && _sdk->IsSupportExitRetention(); }
    void PopUpExitRetention() { Tell(&BaseSdk::PopUpExitRetention); }
    bool HasGameCounsel() { return _sdk && _sdk->HasGameCounsel(); }
    void OpenReview() { Tell(&BaseSdk::OpenReview); }
    void OpenNativeReview() { Tell(&BaseSdk::OpenNativeReview); }
    void OpenStore(const std::string& pkm) { Tell(&BaseSdk::OpenStore, pkm); }

    // ---- the device
    std::string GetNetWorkCountryIso() { return _sdk ? _sdk->GetNetWorkCountryIso() : ""; }
    // UnKnown can mean that there is no channel as well as that the channel itself gave this
    // answer; callers can't tell the two apart.
    DeviceType GetDeviceType() { return _sdk ? _sdk->GetDeviceType() : DeviceType::UnKnown; }
    NetworkType GetNetworkType() { return _sdk ? _sdk->GetNetworkType() : NetworkType::UnKnown; }
    // Never empty.
    std::string GetSDKUserID() { return OrDeviceId(Sdk().GetSDKUserID()); }
    // The three ids fall back to the same device id when the channel gives an empty one, so they
    // may be equal. Don't use them together as if they were distinct keys.
    std::string GetSdkUID() { return OrDeviceId(Sdk().GetSdkUID()); }
    std::string GetDeviceUniqueID() { return OrDeviceId(Sdk().GetDeviceUniqueID()); }
    // Goes through Sdk(), so without a channel the answer comes from DemoSdk instead of being a
    // default made here.
    DeviceInfo GetDeviceInfo() { return Sdk().GetDeviceInfo(); }
    Vector2 GetMiniGameScreenSize() { return Sdk().GetMiniGameScreenSize(); }  // pixels
    void PhoneVibrate(const std::string& type) { Tell(&BaseSdk::PhoneVibrate, type); }
    int ShowToast(const std::string& text, bool blocksRaycasts, float duration);

    // ---- privacy and switches
    void ShowPrivacy() { Tell(&BaseSdk::ShowPrivacy); }
    bool IsEURegion() { return _sdk && _sdk->IsEURegion(); }
    bool IsSupportPrivacyBtn() { return _sdk && _sdk->IsSupportPrivacyBtn(); }
    bool GetSpecialGameSwitch() { return _sdk && _sdk->GetSpecialGameSwitch(); }

    // ---- recording the screen
    bool CanRecord() { return _sdk && _sdk->CanRecord(); }
    bool StartRecord() { return _sdk && _sdk->StartRecord(); }
    // Unlike StartRecord this is true without a channel, as nothing is left running then. With a
    // channel its own answer counts: if that is false, the result is false.
    bool StopRecord() { return !_sdk || _sdk->StopRecord(); }
    float GetRecordDuration() { return _sdk ? _sdk->GetRecordDuration() : 0; }  // seconds
    bool CanShareRecord() { return _sdk && _sdk->CanShareRecord(); }
    // Without a channel none of the three callbacks is called. A screen that waits for one of them
    // would wait forever, so ask CanShareRecord first, which is false in that case.
    void ShareRecord(SdkAction success, SdkFailure fail, SdkAction cancel, const std::string& title, const SdkTexts& topics) {
        Tell(&BaseSdk::ShareRecord, success, fail, cancel, title, topics);
    }
    void ClearRecord() { Tell(&BaseSdk::ClearRecord); }

    // ---- customer service and short ways into the game
    bool HasCustomerServiceConversation() { return _sdk && _sdk->HasCustomerServiceConversation(); }
    // Unlike the methods that use Tell, this one reaches DemoSdk when there is no channel, even
    // though HasCustomerServiceConversation then says false. What becomes of the callbacks is up
    // to DemoSdk.
    void OpenCustomerServiceConversation(SdkAction success, SdkAction fail) {
        Sdk().OpenCustomerServiceConversation(success, fail);
    }
    bool HasCustomerService() { return _sdk && _sdk->HasCustomerService(); }
    void OpenCustomerService(SdkAction success, SdkAction fail) { Sdk().OpenCustomerService(success, fail); }
    bool IsSupportShortcut() { return _sdk && _sdk->IsSupportShortcut(); }
    // Without a channel neither callback comes; IsSupportShortcut is false then and can be asked
    // beforehand.
    void CreateShortcut(SdkAction success, SdkAction fail) { Tell(&BaseSdk::CreateShortcut, success, fail); }
    bool IsSupportCommonUse() { return _sdk && _sdk->IsSupportCommonUse(); }
    void AddCommonUse(SdkAction success, SdkAction fail) { Tell(&BaseSdk::AddCommonUse, success, fail); }
    bool IsEnterFromSidebar() { return _sdk && _sdk->IsEnterFromSidebar(); }
    bool IsSupportSidebar() { return _sdk && _sdk->IsSupportSidebar(); }
    void NavigateToSidebar(SdkAction success, SdkFailure fail) { Tell(&BaseSdk::NavigateToSidebar, success, fail); }
    void SkipSubscribePage();

    // ---- sharing, friends and ranking lists
    using ShareFailure = std::function<void(int code, const std::string& error)>;
    // The empty braces become an empty JsonMap, and the three arguments select the overload below,
    // so this doesn't call itself.
    void Share(SdkAction success, ShareFailure fail) { Share({}, success, fail); }
    void Share(const JsonMap& dictionary, SdkAction success, ShareFailure fail) {
        Tell(&BaseSdk::Share, dictionary, success, fail);
    }
    // The third argument is the callback here, but the image's id in the overload with four. That
    // id is passed on as an empty string.
    void ShareApp(const std::string& title, const std::string& imageUrl, SdkAction success) {
        ShareApp(title, imageUrl, "", success);
    }
    void ShareApp(const std::string& title, const std::string& imageUrl, const std::string& imageUrlId, SdkAction result) {
        Tell(&BaseSdk::ShareApp, title, imageUrl, imageUrlId, result);
    }
    void SetShareStyle(const std::string& title, const std::string& imageUrl, const std::string& imageUrlId) {
        Tell(&BaseSdk::SetShareStyle, title, imageUrl, imageUrlId);
    }
    void ShareAppWithQuery(const std::string& title, const std::string& imageUrl, const std::string& imageUrlId,
                           const std::string& query, SdkAction success) {
        Tell(&BaseSdk::ShareAppWithQuery, title, imageUrl, imageUrlId, query, success);
    }
    void ShareAppWithTask(const std::string& title, const std::string& imageUrl, const std::string& imageUrlId,
                          const std::string& taskId, const std::string& ext, SdkAction success) {
        Tell(&BaseSdk::ShareAppWithTask, title, imageUrl, imageUrlId, taskId, ext, success);
    }
    // This and GetShareTaskDetail use Sdk(), while the sharing methods above use Tell: without a
    // channel these two still reach an object that can answer, the others are dropped.
    void UploadShareTask(const std::string& taskId, const std::string& fromUid, const std::string& ext, SdkAction success,
                         SdkFailure fail) {
        Sdk().UploadShareTask(taskId, fromUid, ext, success, fail);
    }
    void GetShareTaskDetail(const std::string& taskId, SdkResult<std::vector<ShareTaskDetailInfo>> success, SdkFailure fail) {
        Sdk().GetShareTaskDetail(taskId, success, fail);
    }
    // Never none. Pixels.
    std::shared_ptr<IWeChatClubBtn> CreateWeChatClubButton(int left, int top, int width, int height, const std::string& imageUrl);
    // Each pair holds a data type and a string. Several types can be asked for at once;
    // GetClubNumber sends a list of one pair and picks its number from the answer.
    void GetWechatClubData(const std::vector<std::pair<int64_t, std::string>>& dataTypeList,
                           SdkResult<std::vector<GameClubDataByType>> success, SdkFailure fail) {
        Sdk().GetWechatClubData(dataTypeList, success, fail);
    }
    using NumberResult = std::function<void(int64_t value)>;
    // The number serves twice in GetClubNumber: it is sent as the type that is asked for, and the
    // answer is searched for an entry of the same type. With 4 in the next method, an entry of
    // type 6 would be passed over.
    void GetWechatClubDataJoinTime(NumberResult success, SdkFailure fail) { GetClubNumber(1, success, fail); }
    void GetWechatClubDataPostLikeNumber(NumberResult success, SdkFailure fail) { GetClubNumber(4, success, fail); }
    void GetWechatClubDataPostPublishNumber(NumberResult success, SdkFailure fail) { GetClubNumber(6, success, fail); }
    void GetRankData(const RankData& rankData, SdkResult<std::vector<RankResponseInfo>> success, SdkFailure fail) {
        Tell(&BaseSdk::GetRankData, rankData, success, fail);
    }
    void UploadUserRankData(const UpScore& upScore, SdkAction success, SdkFailure fail) {
        Tell(&BaseSdk::UploadUserRankData, upScore, success, fail);
    }

    // ---- music, and other games that the publisher recommends
    void PlayMiniGameBgm(const std::string& url) { Tell(&BaseSdk::PlayMiniGameBgm, url); }
    void StopMiniGameBgm() { Tell(&BaseSdk::StopMiniGameBgm); }
    void MPush_ReqItems(const std::string& planId, int count, SdkResult<MPushReqItemsData> success, SdkFailure fail) {
        Tell(&BaseSdk::MPush_ReqItems, planId, count, success, fail);
    }
    void MPush_ClickItem(const MPushContent& content, SdkAction success, SdkFailure fail) {
        Tell(&BaseSdk::MPush_ClickItem, content, success, fail);
    }
    void ZURApi_User(const std::string& route, const JsonValue& body, SdkResult<ZURApiResponse> response, SdkFailure fail) {
        Tell(&BaseSdk::ZURApi_User, route, body, response, fail);
    }

    // ---- the players' videos of this game
    bool CanShareVideoToRank() { return _sdk && _sdk->CanShareVideoToRank(); }
    void ShareVideoToRank(const std::string& title, const std::string& desc, const std::string& tag, const SdkTexts& topics,
                          SdkResult<ShareAppSuccessResult> success, SdkFailure fail, SdkAction cancel) {
        Tell(&BaseSdk::ShareVideoToRank, title, desc, tag, topics, success, fail, cancel);
    }
    void RequestVideoLikeRank(const std::string& tag, SdkResult<OrvaneHttpModel::VideoRankRsp> success, SdkFailure fail,
                              int numOfTop, int rankType, bool showToast) {
        Tell(&BaseSdk::RequestVideoLikeRank, tag, success, fail, numOfTop, rankType, showToast);
    }
    void RequestVideoTimeRank(const std::string& tag, SdkResult<OrvaneHttpModel::VideoRankRsp> success, SdkFailure fail,
                              int numOfTop, bool showToast) {
        Tell(&BaseSdk::RequestVideoTimeRank, tag, success, fail, numOfTop, showToast);
    }
    // Overrides a virtual method of the base, so code that knows just the base gets to the channel
    // as well. Without a channel success, fail and complete all stay silent.
    void NavigateToVideoView(const std::string& videoId, SdkAction success, SdkAction fail, SdkAction complete) override {
        Tell(&BaseSdk::NavigateToVideoView, videoId, success, fail, complete);
    }

    // ---- the web. Time-outs in seconds.
    void HttpGet(const std::string& url, HttpGetSuccess success, SdkFailure fail, const HttpHeaders& header,
                 int timeOut) override {
        // Sdk() and not Tell: requests have to go out without a channel too, and then DemoSdk
        // sends them.
        Sdk().HttpGet(url, success, fail, header, timeOut);
    }
    void HttpPost(const std::string& url, const std::string& data, HttpPostSuccess success, SdkFailure fail,
                  const HttpHeaders& header, int timeOut) {
        Sdk().HttpPost(url, data, success, fail, header, timeOut);
    }
    // Sends all this without a channel. Made when it is first asked for; it survives scene changes.
    game::OrbHttpClient* OrbHttpClient() { return withoutChannel.OrbHttpClient(); }
    // Answered by CommonTool and not by the channel, so the result doesn't depend on whether there
    // is one.
    bool IsSeaApp() override;
    // Seconds since 1970, as the publisher's servers count them.
    void GetNTP(NumberResult success, SdkFailure fail) { Sdk().GetNTP(success, fail); }
    void GetIp(SdkResult<std::string> success, SdkFailure fail) { Sdk().GetIp(success, fail); }
    void GetArea(SdkResult<AreaData> success, SdkFailure fail) { Sdk().GetArea(success, fail); }

    // ---- the archive: that of the channel, or one on this machine
    void CloudArchive_Initialize(SdkAction success, SdkFailure fail);
    // With neither a local server nor a channel, both callbacks stay silent, as the call ends in
    // Tell.
    void CloudArchive_GetKeys(ArchiveKeysSuccess success, SdkFailure fail);
    void CloudArchive_GetData(const std::string& key, ArchiveDataSuccess success, SdkFailure fail);
    // Has no callback, so the caller isn't told here whether the content was stored. The version
    // is handed on as it is, without being checked or raised.
    void CloudArchive_SetData(const std::string& key, int64_t version, const std::string& content);
    void CloudArchive_UploadSync();

    // ---- files inside of an Android package
    SdkTexts GetAndroidAssetsFiles(const std::string& dir) { return Sdk().GetAndroidAssetsFiles(dir); }
    SdkTexts GetAAAndroidBundleFiles() { return Sdk().GetAAAndroidBundleFiles(); }

    // ---- only with a channel
    void OpenWifiSettings() { RequiredSdk().OpenWifiSettings(); }
    void OpenPhoneSettings() { RequiredSdk().OpenPhoneSettings(); }
    void GetGameJson(const std::string& matchVersion, SdkResult<std::string> onDataReceived) {
        RequiredSdk().GetGameJson(matchVersion, onDataReceived);
    }
    // A missing channel isn't reported through fail: the exception leaves this call before a
    // callback is handed over. Callers that may run without a channel have to catch it.
    void GetFeatureWhitelist(SdkResult<SdkTexts> success, SdkAction fail) { RequiredSdk().GetFeatureWhitelist(success, fail); }
    void SetImRankData(const ImRankData& imRankData, SdkAnswer action) { RequiredSdk().SetImRankData(imRankData, action); }
    void ShowImRankList(const ImRankListInfo& info, SdkAnswer action) { RequiredSdk().ShowImRankList(info, action); }
    void RequestAssetDelivery(const std::string& packName, std::function<void(const std::string&, const std::string&)> action) {
        RequiredSdk().RequestAssetDelivery(packName, action);
    }
    std::string GetAssetPath(const std::string& packName) { return RequiredSdk().GetAssetPath(packName); }
    void RemovePack(const std::string& packName) { RequiredSdk().RemovePack(packName); }
    void CancelPack(const std::string& packName) { RequiredSdk().CancelPack(packName); }
    void GetSubsidyInfo(SdkResult<JsonMap> success, SdkFailure fail) { RequiredSdk().GetSubsidyInfo(success, fail); }
    Window::Area GetSafeArea() { return RequiredSdk().GetSafeArea(); }
    void StartSnapshot(SdkResult<SnapshotPlayerInfo> success, SdkFailure fail) { RequiredSdk().StartSnapshot(success, fail); }
    void LoadSnapshot(SdkResult<std::string> success, SdkFailure fail) { RequiredSdk().LoadSnapshot(success, fail); }
    void SaveSnapshot(const std::string& data, SdkAction success, SdkFailure fail) {
        RequiredSdk().SaveSnapshot(data, success, fail);
    }
    bool IsRequirePushPermission() { return RequiredSdk().IsRequirePushPermission(); }
    void OpenPush() { RequiredSdk().OpenPush(); }
    std::string GetPushRewardMessage(const std::string& key) { return RequiredSdk().GetPushRewardMessage(key); }
    // The list is returned directly and not through a callback, so the channel has to have it
    // ready within the call.
    std::vector<CrossInfo> GetCrossList(const std::string& type, int count) { return RequiredSdk().GetCrossList(type, count); }
    void CrossAction(CrossActionType action, const CrossInfo& crossInfo, const std::string& sceneId) {
        RequiredSdk().CrossAction(action, crossInfo, sceneId);
    }
    std::string GetCrossRewardMessage(const std::string& key) { return RequiredSdk().GetCrossRewardMessage(key); }
    bool IsAvailableNewVersion() { return RequiredSdk().IsAvailableNewVersion(); }
    void StartUpdateNewVersion() { RequiredSdk().StartUpdateNewVersion(); }

    // Copies.
    static std::vector<RankResponseInfo> ConvertToRankData(const std::vector<RankResponseInfo>& responseInfos) {
        return responseInfos;
    }

protected:
    // There are two packs because the types may differ: for ShareApp the operation takes const
    // std::string& where the argument is deduced as std::string, and a single pack would fail to
    // compile. Arguments are passed as const references, so callbacks are copied and not moved.
    // The operation has to return void, since there would be no result to give without a channel.
    template <class... Parameters, class... Arguments>
    void Tell(void (BaseSdk::*operation)(Parameters...), const Arguments&... arguments) {
        // Nothing is kept for later: a call made before the channel exists is lost and isn't made
        // up for once there is one.
        if (_sdk) ((*_sdk).*operation)(arguments...);
    }
    BaseSdk& RequiredSdk();  // or a std::logic_error

    // Owns the channel and is null as long as there is none. Replacing it destroys the old
    // channel, so references from Sdk() or RequiredSdk() are for immediate use and mustn't be
    // stored.
    std::unique_ptr<BaseSdk> _sdk;
    // When set, it comes before _sdk in all five CloudArchive methods, and the channel's archive
    // gets no calls.
    Ref<LocalHostCloudArchiveServer> _localHostCloudArchiveServer;  // none where the channel has an archive of its own

private:
    // For what works the same without a channel.
    BaseSdk& Sdk() { return _sdk ? *_sdk : withoutChannel; }
    static std::string OrDeviceId(std::string id);
    // Success gets the value of the first fitting entry; an answer without one counts as a
    // failure, just like a request that failed.
    void GetClubNumber(int64_t dataType, NumberResult success, SdkFailure fail);

    // Held by value, so it exists as long as this object and Sdk() has something to refer to at
    // any time. It is in use even with a channel, as OrbHttpClient() is taken from here in both
    // cases.
    DemoSdk withoutChannel;
};

}  // namespace game
