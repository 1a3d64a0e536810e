// SdkLog: what the publisher layer says about its work. The base of its facade, and silent unless LOG_MODE is on.
//
//     SdkLog::Log("[HttpApi] code={0}, data={1}", code, SdkLog::WithoutSecrets(body));
//
// A line begins with its writer in brackets. What a server or a channel has sent goes through WithoutSecrets.
#pragma once

#include <fmt/format.h>

#include <string>
#include <string_view>

#include "game/foundation/Namespace.h"

namespace game {

class SdkLog {
public:
    static inline bool LOG_MODE = false;

    template <class... Parts>
    static void Log(fmt::format_string<Parts...> format, Parts&&... parts) {
        if (LOG_MODE) Write(fmt::format(format, std::forward<Parts>(parts)...));
    }

    // Switches the log on when a developer has put the file "orvanesdk_debug.bin" on an Android device.
    static void TryOpenDebugMode();

    // JSON in which tokens, passwords, ids of devices and the player's archives are blank. Of any other text only the length.
    static std::string WithoutSecrets(std::string_view data);
    // Whether a header or member of this name holds one.
    static bool IsSecret(std::string_view name);

private:
    static void Write(const std::string& content);
};

}  // namespace game
