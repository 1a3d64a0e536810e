/*
 * Supplies a test player's name on demand and keeps it until a new one is made.
 */
#include "game/sdk/config/SdkPreference.h"

#include <fmt/chrono.h>

#include "engine/platform/Application.h"

namespace game {

const std::string& SdkPreference::GetZURApiUserName() {
    if (ZURApi_UserName.empty()) ZURApiNewTestUser();
    return ZURApi_UserName;
}

void SdkPreference::ZURApiNewTestUser() {
    static int made = 0;  // two may come within a second
    // UTC time and a counter: "2024010203040501" ends the first name at 03:04:05.
    ZURApi_UserName =
        fmt::format("test_dev_{}_{:%Y%m%d%H%M%S}{:02}", Application::DeviceId(), fmt::gmtime(std::time(nullptr)), ++made);
}

}  // namespace game
