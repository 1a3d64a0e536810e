// PublisherSdk: what the screens ask of the publisher, answered by OrvaneSdk. It stands in the first scene.
//
// A build without advertisements (GameSetting) has none to offer, whatever its channel says. An answer to a video counts once.
#pragma once

#include "engine/scene/Node.h"
#include "game/app/services/SdkService.h"

namespace game {

class OrvaneSdk;

class PublisherSdk final : public Component, public SdkService {
public:
    void OnCreate() override { Use(this); }

    // Nothing reaches the publisher before it.
    void Build() override;
    void Login() override;
    void DoEventMultiple(const std::string& event, const JsonMap& values) override;
    ChannelName GetChannelName() const override;

    bool GetVideoFlag() const override;
    void ShowVideo(const std::string& scene, std::function<void()> onSuccess, std::function<void()> onFailure) override;
    bool GetIntersFlag() const override;
    void ShowInters(const std::string& scene) override;
    bool GetBigNativeFlag() const override;
    void ShowBigNative() override;
    void HideBigNative() override;
    void ShowBanner(BannerType type) override;
    void HideBanner() override;
    void ShowFloatIconAd(float x, float y) override;
    void HideFloatIcon() override;
    bool HasMoreGame() const override;
    void OpenMoreGame() override;
};

}  // namespace game
