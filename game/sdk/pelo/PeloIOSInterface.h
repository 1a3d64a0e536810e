// PeloIOSInterface: the back end for iOS. Nothing chooses it in builds for other systems.
#pragma once

#include "game/sdk/pelo/IOSSDKManager.h"
#include "game/sdk/pelo/PeloSDKInterface.h"

namespace game {

// Most methods are one call of the IOSSDKManager singleton, so this class adds no fields and
// returns when the native call does. Where nothing is forwarded, the method has an empty body, a
// log line or a fixed answer, and callers get no sign that the native side wasn't asked.
class PeloIOSInterface final : public PeloSDKInterface {
public:
    void Login() override { Ios().PeloSDKLogin(); }
    void LogOut() override { Ios().PeloSDKLogOut(); }
    void SwitchAccount() override { Ios().PeloSDKSwitchAccount(); }
    void SubmitExtraData(const PELOUserExtraData& data) override;
    void Exit() override { Ios().PeloExitSDK(); }

    void ShowSplash() override { Ios().PeloShowSplash(); }
    void ShowBanner(const std::string&) override { Ios().PeloSdkShowBanner(); }  // always in the same place
    void HideBanner() override { Ios().PeloSdkHiddenBanner(); }
    bool IsIntersFlag() override { return Ios().GetIntersFlag(); }
    void ShowInters() override { Ios().PeloSdkShowInters(); }
    bool IsVideoFlag() override { return Ios().GetRewradVideoFlag(); }
    void ShowRewardVideo() override { Ios().PeloSdkShowVideo(); }
    bool IsHiddenVideoFlag() override { return true; }
    void ShowHiddenVideo() override {}
    bool IsBigNativeFlag() override { return Ios().GetNativeFlag(); }
    void ShowBigNative() override { Ios().ShowBigNative(); }
    void HideBigNative() override { Ios().HiddenBigNative(); }
    // Always false, while ShowFloatIcon still forwards to the native side; a caller that asks
    // first won't show the icon. IsNativeLucencyFlag below behaves alike.
    bool IsFloatIconFlag() override { return false; }
    void ShowFloatIcon(float x, float y) override { Ios().PeloShowFloatIcon(x, y); }
    void HideFloatIcon() override;
    bool IsNativeLucencyFlag() override { return false; }
    void ShowNativeLucency(float x, float y) override { Ios().PeloShowNativeLucency(x, y); }
    void HideNativeLucency() override;
    void MutualPush(int kind) override;
    void CrossPush(int action) override { Ios().CrossPushAction(action); }

    // Key and value travel as separate arguments, so a key may hold "_" here, unlike on Android,
    // where both are joined into one text.
    void SetGameArchive(const std::string& key, const std::string& value) override {
        Ios().SetUpKeyValueICloudStoreWithKey(key, value);
    }
    // Answers within the call, with the text as it was stored.
    void GetGameArchive(const std::string& key) override { OnGameArchiveResult.Invoke(Ios().GetKeyValueICloudStoreWithKey(key)); }
    // Clears by storing the empty text under the key, through the same call as SetGameArchive,
    // rather than by removing the key.
    void ClearGameArchive(const std::string& key) override { Ios().SetUpKeyValueICloudStoreWithKey(key, ""); }
    // dataJson is handed on unparsed, so this method itself raises no JsonError for text that is
    // no JSON, as the Android one does.
    void CustomEvent(const std::string& eventId, const std::string& dataJson) override {
        Ios().reportCustomEvents(eventId, dataJson);
    }
    void RegisterEvent(const std::string&) override {}
    void SetUserProperty(const std::string& data) override;
    void ShowProtocol() override {}
    void ShowUserAgreement() override {}
    void GetGameObbRes(const std::string& request) override { Ios().getPeloGameData(request); }
    void GetBlockedWords(const std::string& text) override { Ios().PeloGetBlockedWords(text); }

    int RequestChannelValue() override { return Ios().PeloRequestChannelValue(); }
    bool IsSingleGame() override { return Ios().isSingleGame(); }
    bool GetCustomSwitch() override { return Ios().GetCustomSwitch(); }
    void OpenForum() override { Ios().openforum(); }
    int64_t GetNewTime() override { return Ios().getNewTime(); }
    void OpenMoreGame() override;
    // A fixed answer that never asks the native side, unlike on Android.
    bool IsSupportExit() override { return true; }
    void SetVibrator(int64_t milliseconds) override;

    // PeloAndroidInterface overrides none of the calls from here to GameCenter, so there the base
    // class decides what they do.
    void ShowAchievementUI() override { Ios().ShowAchievementUI(); }
    void SetAchievementProgress(const std::string& id, float progress) override { Ios().SetAchievementProgress(id, progress); }
    void HideAchievementUI() override { Ios().HideAchievementUI(); }
    void ShowLeaderboards() override { Ios().ShowLeaderboards(); }
    void SetLeaderboardsProgress(const std::string& id, float value) override { Ios().SetLeaderboardsProgress(id, value); }
    void HideLeaderboards() override { Ios().HideLeaderboards(); }
    void Rate(const std::string& text) override { Ios().ShowRating(text); }
    void CopyCommentContent() override { Ios().CopyCommentContent(); }
    void GameCenter() override { Ios().GameCenter(); }

private:
    // Fetched anew for each call, so no reference has to be kept in this object.
    static IOSSDKManager& Ios() { return IOSSDKManager::Instance(); }
};

}  // namespace game
