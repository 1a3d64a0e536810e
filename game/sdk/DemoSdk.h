// DemoSdk: the channel of builds that are made for none. Whoever logs in succeeds; there are no videos.
#pragma once

#include "game/sdk/BaseSdk.h"

namespace game {

class DemoSdk : public BaseSdk {
public:
    void OnCreate() override {}
    void InitSdk(SdkAction success, SdkAction fail) override;
    void LoginGoogle(std::function<void(const std::string&, const std::string&)> success, SdkAction fail) override;
    void Login(SdkAction success, SdkAction fail) override;

    // The account of everybody who logs in where there is no publisher.
    static constexpr const char *UserId = "demouser01", *UserSecret = "nosecret";

private:
    static void Log(const char* content) { SdkLog::Log("[DEMO_SDK] {}", content); }
};

}  // namespace game
