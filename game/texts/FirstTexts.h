// FirstTexts: what the player is told when the game can't begin. The texts of the content aren't there by then, or are damaged.
#pragma once

#include <string>

namespace game {

// `language` is the player's choice, as DeviceKey::Lang keeps it; empty: the system's.
class FirstTexts {
public:
    static std::string AlreadyRunning(const std::string& language);
    static std::string CannotKeepProgress(const std::string& language, const std::string& folder, const std::string& reason);
    static std::string DiskFull(const std::string& language, const std::string& folder);
    static std::string DamagedContent(const std::string& language, const std::string& file);
};

}  // namespace game
