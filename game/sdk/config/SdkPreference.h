// SdkPreference: what a publisher would answer, for developers who try out the game without one. Nothing loads it by itself.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/TextAsset.h"
#include "game/config/enums/ChannelName.h"
#include "game/sdk/records/PlatformRecords.h"
#include "game/sdk/records/PushRecords.h"
#include "game/sdk/records/RankRecords.h"

namespace game {

// A set of canned answers that starts from the defaults below. Code that uses it goes through
// Global(), which gives nothing until an object has been put into _global.
class SdkPreference final : public Asset {
public:
    static constexpr const char* GlobalPath = "Assets/OrvaneTalmekTool_Gen/Editor/SdkPreference.asset";
    // Null until something assigns it. It shares ownership of the object, so replacing it can free
    // the old one and leave pointers taken from Global() dangling.
    static inline std::shared_ptr<SdkPreference> _global;
    // The pointer is borrowed and may be null: check it before use, and don't keep it beyond the
    // life of _global.
    static SdkPreference* Global() { return _global.get(); }

    // ---- advertisements
    bool GetVideoFlag = true, GetBigNativeFlag = true, GetNativeFlag = true, GetIntersFlag = true, VideoWatchSuccess = true;
    bool GetTemplateAdFlag = true, GetPatchAdFlag = true, GetNativeIconFlag = true, GetBlockFlag = true;
    bool GetNavigateBoxBannerFlag = true;
    // The values are matched to the fields of CrossInfo by position, so a change of order in that
    // record changes what they mean here.
    std::vector<CrossInfo> CrossInfos = {
        {"icon", "Paper Boats", "org.example.paperboats", "https://example.org/paperboats.png", "Fold, float, win!", 100, false}};

    // ---- the channel and the device
    bool IsEURegion = true, IsSupportPrivacyBtn = true, HasGameCounsel = true, HasMoreGame = true, GetAreaReturn = true;
    int LocalHostCloudArchiveServerSaveTime = 30;  // seconds
    // The type is written with game:: because the member has the same name and hides the enum
    // within this class. The same goes for DeviceType, NetworkType and AreaData.
    game::ChannelName ChannelName = game::ChannelName::Unknown;
    std::string CountryIso = "CN";
    game::DeviceType DeviceType = game::DeviceType::UnKnown;
    std::string SDKUserID = "orvane_sdk_test_user_id", SdkUID = "orvane_sdk_test_uid";
    bool UseTalmekInternetReachability = true;
    game::NetworkType NetworkType = game::NetworkType::UnKnown;
    // Null by default, unlike GameJson, which has a text from the start.
    std::shared_ptr<TextAsset> RemoteConfig;
    // A raw string, so the quotes need no escapes and the line breaks are part of the text.
    std::string GameJson = R"({
    "matchVersion": "1.0.0.0",
    "gameChannelCodeNo": "12345",
    "debugFlag": true
})";
    bool UseTestArea = false;
    // Starts with the same values that ResetAreaData puts back, as both come from TestArea().
    game::AreaData AreaData = TestArea();

    // ---- what requests bring, and after how many seconds
    bool GetSpecialGameSwitchResult = true, CanRecord = true, ShareRecordResult = true, IsSupportSidebar = true;
    bool IsEnterFromSidebar = true, NavigateToSidebarResult = true, IsSupportShortcut = true, CreateShortcutReturnSuccess = true;
    bool HasCustomerService = true, OpenCustomerServiceResult = true, CanShareVideoToRank = true, ShareVideoToRankResult = true;
    bool RequestVideoRankResult = true, WXShareResult = true, UploadShareTaskResult = true, GetShareTaskDetailResult = true;
    bool GetWechatClubDataResult = true, GetRankDataResult = true, GetUpLoadRankDataResult = true;
    bool MPushReqItemFlag = true, MPushClickItemFlag = true;
    // Kept as float, so that parts of a second such as 0.5 are possible.
    float UploadShareTaskDelayReturn = 1, GetShareTaskDetailDelayReturn = 1, GetWechatClubDataResultDelay = 1;
    float GetRankDataResultDelay = 1, GetUpLoadRankDataResultDelay = 1;
    std::vector<ShareTaskDetailInfo> GetShareTaskDetailReturnData = {{"测试uid01", "拓展参数..."}, {"测试uid02", "拓展参数..."}};
    // The first numbers skip 2, so an entry's place doesn't follow from them: {3, 0} stands at
    // index 1 and {10, 600} at index 8.
    std::vector<GameClubDataByType> GetWechatClubDataReturnData = {{1, 1711595137}, {3, 0},  {4, 100}, {5, 30},  {6, 10},
                                                                   {7, 5},          {8, 20}, {9, 6},   {10, 600}};
    std::vector<RankResponseInfo> GetRankDataReturnData = {{"1", "1000", "1", "other"}, {"2", "1001", "2", "other"}};
    // Here 1000 is a number, while the scores in the list above are texts such as "1000".
    std::vector<UpScore> GetUpLoadRankDataReturnData = {{"1", "Level", "1", 1000, "other"}};
    std::vector<MPushContent> MPushContents = {
        {"互推广告-测试1", "icon_1", 1001}, {"互推广告-测试2", "icon_2", 1002}, {"互推广告-测试3", "icon_3", 1003}};
    // Both start empty. GetZURApiUserName() fills in a missing name, but nothing in this class
    // fills in the password.
    std::string ZURApi_UserName, ZURApi_Password;  // of a developer's account; without a password it is none
    // A new setting has to be added here as well as declared: a member left out isn't among the
    // stored fields. _global is static and stays out.
    FIELDS(GetVideoFlag, GetBigNativeFlag, GetNativeFlag, GetIntersFlag, VideoWatchSuccess, GetTemplateAdFlag, GetPatchAdFlag,
           GetNativeIconFlag, GetBlockFlag, GetNavigateBoxBannerFlag, CrossInfos, IsEURegion, IsSupportPrivacyBtn, HasGameCounsel,
           HasMoreGame, GetAreaReturn, LocalHostCloudArchiveServerSaveTime, ChannelName, CountryIso, DeviceType, SDKUserID,
           SdkUID, UseTalmekInternetReachability, NetworkType, RemoteConfig, GameJson, UseTestArea, AreaData,
           GetSpecialGameSwitchResult, CanRecord, ShareRecordResult, IsSupportSidebar, IsEnterFromSidebar,
           NavigateToSidebarResult, IsSupportShortcut, CreateShortcutReturnSuccess, HasCustomerService, OpenCustomerServiceResult,
           CanShareVideoToRank, ShareVideoToRankResult, RequestVideoRankResult, WXShareResult, UploadShareTaskResult,
           GetShareTaskDetailResult, GetWechatClubDataResult, GetRankDataResult, GetUpLoadRankDataResult, MPushReqItemFlag,
           MPushClickItemFlag, UploadShareTaskDelayReturn, GetShareTaskDetailDelayReturn, GetWechatClubDataResultDelay,
           GetRankDataResultDelay, GetUpLoadRankDataResultDelay, GetShareTaskDetailReturnData, GetWechatClubDataReturnData,
           GetRankDataReturnData, GetUpLoadRankDataReturnData, MPushContents, ZURApi_UserName, ZURApi_Password)

    // Of the test player; made when there is none yet.
    const std::string& GetZURApiUserName();
    // Replaces the name even if there is one; GetZURApiUserName() calls it only while the name is
    // empty.
    void ZURApiNewTestUser();  // never the same name twice
    // Puts back the area alone: UseTestArea keeps its value.
    void ResetAreaData() { AreaData = TestArea(); }

    std::string KindName() const override { return "SdkPreference"; }

private:
    // Returns a new value each time, so edits to AreaData don't reach what a reset restores. The
    // named fields must stay in the order in which AreaData declares them.
    static game::AreaData TestArea() { return {.country = "海外", .ip = "127.0.0.1", .code = 200, .desc = "success"}; }
};

}  // namespace game
