// PeloNoAdInterface: the back end of builds without advertisements. The player is logged in at once, and a video that brings
// something is paid at once.
#pragma once

#include "game/sdk/pelo/PeloSDKInterface.h"

namespace game {

// An operation with an empty body invokes no callback either, so whoever waits for its answer
// hears nothing from here.
class PeloNoAdInterface : public PeloSDKInterface {
public:
    void Login() override;
    void LogOut() override;
    void SwitchAccount() override {}
    void SubmitExtraData(const PELOUserExtraData& data) override;
    void Exit() override {}

    void ShowSplash() override {}
    void ShowBanner(const std::string&) override {}
    void HideBanner() override {}
    bool IsIntersFlag() override { return true; }
    void ShowInters() override {}
    bool IsVideoFlag() override { return true; }
    // Answers within the call. PeloSDKManager::ShowVideo has set its handler by then, so the
    // request is already answered when this returns, and no time limit is started.
    void ShowRewardVideo() override { OnRewardVideo.Invoke("1"); }
    // True with an empty ShowHiddenVideo: the manager takes the request as started, hears nothing,
    // and reports it as failed once its ShowLimit has passed.
    bool IsHiddenVideoFlag() override { return true; }
    void ShowHiddenVideo() override {}
    bool IsBigNativeFlag() override { return true; }
    void ShowBigNative() override {}
    void HideBigNative() override {}
    // False makes the manager call onShowFailed at once, without calling ShowFloatIcon.
    // IsNativeLucencyFlag works the same way.
    bool IsFloatIconFlag() override { return false; }
    void ShowFloatIcon(float, float) override {}
    void HideFloatIcon() override {}
    bool IsNativeLucencyFlag() override { return false; }
    void ShowNativeLucency(float, float) override {}
    void HideNativeLucency() override {}
    void MutualPush(int) override {}
    void CrossPush(int action) override;  // throws a std::logic_error: there is none

    void SetGameArchive(const std::string&, const std::string&) override {}
    // Leaves OnGameArchiveResult alone, so the onResult given to the manager is not called.
    void GetGameArchive(const std::string&) override {}
    void ClearGameArchive(const std::string&) override {}
    void CustomEvent(const std::string&, const std::string&) override {}
    void RegisterEvent(const std::string&) override {}
    void SetUserProperty(const std::string&) override {}
    void ShowProtocol() override {}
    void ShowUserAgreement() override {}
    void GetGameObbRes(const std::string&) override {}
    void GetBlockedWords(const std::string&) override {}

    int RequestChannelValue() override { return 0; }
    bool IsSingleGame() override { return true; }
    bool GetCustomSwitch() override { return false; }
    void OpenForum() override {}
    int64_t GetNewTime() override;  // throws a std::logic_error: there is none
    bool IsSupportExit() override { return true; }
};

}  // namespace game
