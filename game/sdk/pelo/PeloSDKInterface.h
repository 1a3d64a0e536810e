// PeloSDKInterface: a back end of the second publisher's SDK. The base of all of them.
//
// Operations bring no result but flags and numbers: what becomes of them is told through the callbacks, which PeloSDKManager
// and the channel set. Main thread.
#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "game/sdk/ads/AdResult.h"
#include "game/sdk/pelo/PeloRoleData.h"

namespace game {

using PeloAction = std::function<void()>;

// Calls its handlers in the order in which they came. An assigned one replaces them all, and nullptr leaves none.
template <class... Values>
class PeloCallback {
public:
    using Handler = std::function<void(Values...)>;

    PeloCallback& operator=(Handler handler) {
        handlers.clear();
        return *this += std::move(handler);
    }
    PeloCallback& operator+=(Handler handler) {
        if (handler) handlers.push_back(std::move(handler));
        return *this;
    }
    void Invoke(Values... values) const {
        const auto called = handlers;  // they may set others
        for (const Handler& handler : called) handler(values...);
    }

private:
    std::vector<Handler> handlers;
};

class PeloSDKInterface {
public:
    virtual ~PeloSDKInterface() = default;

    PeloCallback<> OnInitSDKSuccessful, OnInitSDKFail;
    PeloCallback<const std::string&> OnLoginSuccess;
    PeloCallback<> OnLoginFail, OnLoginOut, OnSwitchAccount;
    PeloCallback<const std::string&> OnResourceResult;
    PeloCallback<const std::string&> OnGameArchiveResult;  // JSON with the member "gameArchive"
    PeloCallback<bool, bool> OnBlockedWordsResult;         // whether there is an answer, and whether the text has such words
    PeloCallback<const std::string&> OnThirdPartyResult;   // from another service
    PeloCallback<const AdResult&> OnSplashResult, OnBannerResult, OnIntersResult;
    PeloCallback<const std::string&> OnRewardVideo;  // "1": the player has earned it, "0": not
    PeloCallback<const AdResult&> OnVideoResult, OnNativeResult, OnFloatIconResult, OnNativeLucencyResult;

    // ---- the player
    virtual void Login() = 0;
    virtual void LogOut() = 0;
    virtual void SwitchAccount() = 0;
    virtual void SubmitExtraData(const PELOUserExtraData& data) = 0;
    virtual void Exit() = 0;

    // ---- advertisements
    virtual void ShowSplash() = 0;
    virtual void ShowBanner(const std::string& position) = 0;
    virtual void HideBanner() = 0;
    virtual bool IsIntersFlag() = 0;
    virtual void ShowInters() = 0;
    virtual bool IsVideoFlag() = 0;
    virtual void ShowRewardVideo() = 0;
    virtual bool IsHiddenVideoFlag() = 0;
    virtual void ShowHiddenVideo() = 0;
    virtual bool IsBigNativeFlag() = 0;
    virtual void ShowBigNative() = 0;
    virtual void HideBigNative() = 0;
    virtual bool IsFloatIconFlag() = 0;
    virtual void ShowFloatIcon(float x, float y) = 0;  // shares of the screen
    virtual void HideFloatIcon() = 0;
    virtual bool IsNativeLucencyFlag() = 0;
    virtual void ShowNativeLucency(float x, float y) = 0;
    virtual void HideNativeLucency() = 0;
    virtual void MutualPush(int kind) = 0;  // 1: the centre, 2: a selection, 3: hide
    virtual void CrossPush(int action) = 0;

    // ---- archive, events and texts
    virtual void SetGameArchive(const std::string& key, const std::string& value) = 0;
    virtual void GetGameArchive(const std::string& key) = 0;
    virtual void ClearGameArchive(const std::string& key) = 0;
    virtual void CustomEvent(const std::string& eventId, const std::string& dataJson) = 0;  // empty: no data
    virtual void RegisterEvent(const std::string& data) = 0;
    virtual void SetUserProperty(const std::string& data) = 0;
    virtual void ShowProtocol() = 0;
    virtual void ShowUserAgreement() = 0;
    virtual void GetGameObbRes(const std::string& request) = 0;
    virtual void GetBlockedWords(const std::string& text) = 0;

    // ---- the build
    virtual int RequestChannelValue() = 0;
    virtual bool IsSingleGame() = 0;
    virtual bool GetCustomSwitch() = 0;
    virtual void OpenForum() = 0;
    virtual int64_t GetNewTime() = 0;

    // ---- what a back end may leave out
    virtual void OpenMoreGame() {}
    virtual bool IsSupportExit() { return false; }
    virtual void SetVibrator(int64_t /*milliseconds*/) {}
    virtual void ShowAchievementUI() {}
    virtual void SetAchievementProgress(const std::string& /*id*/, float /*progress*/) {}
    virtual void HideAchievementUI() {}
    virtual void ShowLeaderboards() {}
    virtual void SetLeaderboardsProgress(const std::string& /*id*/, float /*value*/) {}
    virtual void HideLeaderboards() {}
    virtual void Rate(const std::string& /*text*/) {}
    virtual void CopyCommentContent() {}
    virtual void GameCenter() {}
    virtual void CreateShortcut(std::function<void(bool)> /*done*/) {}
    virtual void FollowUserProfile(std::function<void(bool)> /*done*/) {}
    virtual void ShowGridGame(int, int, int, int, PeloAction, PeloAction, std::function<void(const std::string&)>, PeloAction) {}
    virtual void HideGridGame(int) {}
};

}  // namespace game
