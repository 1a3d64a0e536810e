// PeloSdk: the channel of the second publisher. Its work is done by PeloSDKManager.
#pragma once

#include <memory>

#include "game/sdk/AndroidTalmekPlayerInstance.h"
#include "game/sdk/BaseSdk.h"
#include "game/sdk/ads/ActionHandler.h"

namespace game {

class PeloSdk final : public BaseSdk {
public:
    void OnCreate() override;
    void InitSdk(SdkAction success, SdkAction fail) override;
    // Succeeds at once, whatever the publisher says later: OrvaneSdk can't tell whether the player is logged in, but
    // PeloSDKManager::IsLogin can.
    void Login(SdkAction success, SdkAction fail) override;

    void ShowVideo(const std::string& sceneName, SdkAction success, SdkAction fail) override;
    bool HasVideo() override;
    bool HasInters() override;
    void ShowInters(const std::string& scene, SdkAction onClose) override;
    void ShowBanner(BannerType bannerType) override;
    void HideBanner() override;
    bool HasBigNative() override;
    void HideBigNative() override;
    void ShowBigNative(const std::string& scene) override;
    void ShowFloatIconAd(float posX, float posY) override;
    void HideFloatIcon() override;

    bool IsSupportExitRetention() override;
    void PopUpExitRetention() override;
    bool HasExit() override;
    void Exit() override;
    ChannelName GetChannelName() override;
    bool HasGameCounsel() override;
    bool HasMoreGame() override;
    void OpenMoreGame() override;
    bool GetSpecialGameSwitch() override;

    void TrackUserProperty(const KVItems& items) override;
    void Track(const std::string& eventName, const KVItems& items, EventLevel level) override;

private:
    // Of the player, at each login. The callbacks of Login hear only of the first one.
    void OnLoginResult(bool result);
    void OnLoginOut();

    ActionHandler<> _loginSuccess{nullptr}, _loginFail{nullptr};
    std::unique_ptr<AndroidTalmekPlayerInstance> _talmekPlayerJava;
    const std::shared_ptr<bool> life = std::make_shared<bool>();  // the back end outlives its channel
};

}  // namespace game
