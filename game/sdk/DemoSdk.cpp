/*
 * Answers each request with success inside the call itself, so a caller's callback runs before the
 * call returns; failure callbacks go unused.
 */
#include "game/sdk/DemoSdk.h"

namespace game {

void DemoSdk::InitSdk(SdkAction success, SdkAction) {
    Log("InitSdk 直接成功");
    if (success) success();
}

void DemoSdk::LoginGoogle(std::function<void(const std::string&, const std::string&)> success, SdkAction) {
    Log("Login 直接成功");
    if (success) success(UserId, UserSecret);
}

void DemoSdk::Login(SdkAction success, SdkAction) {
    Log("Login 直接成功");
    if (success) success();
}

}  // namespace game
