/*
 * Answers the game's requests on the spot: logins, videos and sharing call the success callback
 * before they return, and the questions about videos and shared recordings get a plain true. The
 * parameters for failure and cancelling are unnamed and not called, so those paths of the game
 * can't be tried out with this channel.
 */
#include "game/sdk/OrvaneTestSdk.h"

#include "engine/core/Log.h"
#include "game/sdk/DemoSdk.h"

namespace game {

namespace {

// The log line is written first, so it stands before anything that the callback logs.
void Succeed(const char* content, const SdkAction& success) {
    engine::Log::Info("[OrvaneTestSdk] {}", content);
    if (success) success();
}

}  // namespace

void OrvaneTestSdk::OnCreate() {
    engine::Log::Info("[OrvaneTestSdk] OnCreate...");
    engine::Log::Info("[OrvaneTestSdk] OnCreate Done!");
}

void OrvaneTestSdk::InitSdk(SdkAction success, SdkAction) {
    Succeed("InitSdk 成功！", success);
}

void OrvaneTestSdk::LoginGoogle(std::function<void(const std::string&, const std::string&)> success, SdkAction) {
    engine::Log::Info("[OrvaneTestSdk] Login 成功！");
    // The test is needed, as calling an empty std::function throws std::bad_function_call.
    if (success) success(DemoSdk::UserId, DemoSdk::UserSecret);
}

void OrvaneTestSdk::Login(SdkAction success, SdkAction) {
    if (success) success();
}

void OrvaneTestSdk::ShowVideo(const std::string&, SdkAction success, SdkAction) {
    Succeed("ShowVideo 成功！", success);
}

bool OrvaneTestSdk::HasVideo() {
    engine::Log::Info("[OrvaneTestSdk] HasVideo 返回true");
    return true;
}

bool OrvaneTestSdk::CanShareRecord() {
    engine::Log::Info("[OrvaneTestSdk] CanShareRecord 返回true");
    return true;
}

void OrvaneTestSdk::ShareRecord(SdkAction success, SdkFailure, SdkAction, const std::string&, const SdkTexts&) {
    Succeed("ShareRecord 分享成功!", success);
}

void OrvaneTestSdk::ShareApp(const std::string&, const std::string&, const std::string&, SdkAction result) {
    Succeed("ShareApp 分享成功!", result);
}

}  // namespace game
