// PeloMiniGameInterface: the back end of builds for a container for small games. The container's own back end does the work, and
// events go to the analytics.
//
// A build for WeChat brings a PeloSDKInterface named "WXInterfaceMini" along in PeloClasses, one for TikTok "TiTokInterfaceMini".
// Without it the constructor throws a std::runtime_error. All others get the placeholders of PeloCanvasAdInterface.
#pragma once

#include <memory>

#include "game/sdk/pelo/PeloAnalyticsManager.h"
#include "game/sdk/pelo/PeloSDKInterface.h"

namespace game {

// The overrides are one-line calls on inner, apart from the three event operations and the ones
// declared without a body. The callbacks are plain members of the base, so this object and inner
// each hold a set of their own, and calling an operation here does not connect the two. The
// optional operations at the end of PeloSDKInterface are not overridden: they end in the base's
// empty bodies, and IsSupportExit answers false whatever inner would say.
class PeloMiniGameInterface final : public PeloSDKInterface {
public:
    // Has to leave inner set or throw, because the overrides below use it without a check.
    PeloMiniGameInterface();

    void Login() override { inner->Login(); }
    void LogOut() override { inner->LogOut(); }
    void SwitchAccount() override { inner->SwitchAccount(); }
    void SubmitExtraData(const PELOUserExtraData& data) override { inner->SubmitExtraData(data); }
    void Exit() override { inner->Exit(); }

    void ShowSplash() override { inner->ShowSplash(); }
    void ShowBanner(const std::string& position) override { inner->ShowBanner(position); }
    void HideBanner() override { inner->HideBanner(); }
    // Flags are asked of inner on every call and not kept here, so an answer may change between
    // two calls.
    bool IsIntersFlag() override { return inner->IsIntersFlag(); }
    void ShowInters() override { inner->ShowInters(); }
    bool IsVideoFlag() override { return inner->IsVideoFlag(); }
    void ShowRewardVideo() override { inner->ShowRewardVideo(); }
    bool IsHiddenVideoFlag() override { return inner->IsHiddenVideoFlag(); }
    void ShowHiddenVideo() override { inner->ShowHiddenVideo(); }
    bool IsBigNativeFlag() override { return inner->IsBigNativeFlag(); }
    void ShowBigNative() override { inner->ShowBigNative(); }
    void HideBigNative() override { inner->HideBigNative(); }
    bool IsFloatIconFlag() override { return inner->IsFloatIconFlag(); }
    void ShowFloatIcon(float x, float y) override { inner->ShowFloatIcon(x, y); }
    void HideFloatIcon() override { inner->HideFloatIcon(); }
    bool IsNativeLucencyFlag() override { return inner->IsNativeLucencyFlag(); }
    void ShowNativeLucency(float x, float y) override { inner->ShowNativeLucency(x, y); }
    void HideNativeLucency() override { inner->HideNativeLucency(); }
    void MutualPush(int kind) override { inner->MutualPush(kind); }
    void CrossPush(int action) override { inner->CrossPush(action); }

    // None of the archive calls returns anything. The manager sets OnGameArchiveResult before it
    // calls them, and the reply comes through that.
    void SetGameArchive(const std::string& key, const std::string& value) override { inner->SetGameArchive(key, value); }
    void GetGameArchive(const std::string& key) override { inner->GetGameArchive(key); }
    void ClearGameArchive(const std::string& key) override { inner->ClearGameArchive(key); }
    // Events bypass inner: its own CustomEvent, RegisterEvent and SetUserProperty are not reached
    // through this class.
    void CustomEvent(const std::string& eventId, const std::string& dataJson) override {
        PeloAnalyticsManager::Instance().CustomEvent(eventId, dataJson);
    }
    void RegisterEvent(const std::string& data) override { PeloAnalyticsManager::Instance().RegisterEvent(data); }
    void SetUserProperty(const std::string& data) override { PeloAnalyticsManager::Instance().SetUserProperty(data); }
    void ShowProtocol() override { inner->ShowProtocol(); }
    void ShowUserAgreement() override { inner->ShowUserAgreement(); }
    void GetGameObbRes(const std::string& request) override { inner->GetGameObbRes(request); }
    void GetBlockedWords(const std::string& text) override { inner->GetBlockedWords(text); }

    int RequestChannelValue() override;
    bool IsSingleGame() override;
    bool GetCustomSwitch() override;
    void OpenForum() override { inner->OpenForum(); }
    int64_t GetNewTime() override;  // the milliseconds of this second

private:
    // Owned by this object alone and deleted through the base's virtual destructor. It also keeps
    // the class from being copied.
    std::unique_ptr<PeloSDKInterface> inner;
};

}  // namespace game
