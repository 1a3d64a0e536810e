// OrvaneTestSdk: a channel for trying out the game. Each video that is asked for is paid at once, and all can be shared. What
// it does always stands in the log.
#pragma once

#include "game/sdk/BaseSdk.h"

namespace game {

class OrvaneTestSdk final : public BaseSdk {
public:
    void OnCreate() override;
    void InitSdk(SdkAction success, SdkAction fail) override;
    void LoginGoogle(std::function<void(const std::string&, const std::string&)> success, SdkAction fail) override;
    void Login(SdkAction success, SdkAction fail) override;
    void ShowVideo(const std::string& sceneName, SdkAction success, SdkAction fail) override;
    bool HasVideo() override;
    bool CanShareRecord() override;
    void ShareRecord(SdkAction success, SdkFailure fail, SdkAction cancel, const std::string& title,
                     const SdkTexts& topics) override;
    void ShareApp(const std::string& title, const std::string& imageUrl, const std::string& imageUrlId,
                  SdkAction result) override;
};

}  // namespace game
