// The log of the game: each line names the class that writes it and has a level, which the settings switch on or off.
//
//     DebugLog::Log("ObjectPool", DebugLevel::DLevel3, "take object from pool {} left {}", Name, left);
//
// The text is only put together when the line is written. Test IsLevelEnabled before costly arguments.
#pragma once

#include <fmt/format.h>

#include <atomic>
#include <functional>
#include <string>
#include <string_view>

#include "engine/core/FieldTypes.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Node;
}

namespace game {

// 1 to 4 are degrees of detail, the others are topics.
ENGINE_ENUM(DebugLevel, int32_t, DLevel1 = 1, DLevel2 = 2, DLevel3 = 4, DLevel4 = 8, DInputs = 16, DMultiplayer = 32,
            DNetwork = 64, DDatabase = 128)

class DebugLog {
public:
    template <class... Parts>
    static void Log(std::string_view source, Flags<DebugLevel> level, fmt::format_string<Parts...> format, Parts&&... parts) {
        if (IsLevelEnabled(level)) Write(source, fmt::format(format, std::forward<Parts>(parts)...));
    }
    // At DLevel1.
    template <class... Parts>
    static void Log(std::string_view source, fmt::format_string<Parts...> format, Parts&&... parts) {
        Log(source, DebugLevel::DLevel1, format, std::forward<Parts>(parts)...);
    }
    // Says at which node.
    template <class... Parts>
    static void Log(const Node* context, std::string_view source, Flags<DebugLevel> level, fmt::format_string<Parts...> format,
                    Parts&&... parts) {
        if (IsLevelEnabled(level)) Write(source, fmt::format(format, std::forward<Parts>(parts)...), context);
    }

    // All of the given levels; any before the settings exist.
    static bool IsLevelEnabled(Flags<DebugLevel> level) {
        return (level.bits & ~enabledLevels.load(std::memory_order_relaxed)) == 0;
    }
    // The settings call it when they start and whenever the levels change.
    static void SetEnabledLevels(Flags<DebugLevel> levels);

    // With the time and frame that the settings ask for in front.
    static std::string AddPrefix(std::string_view text);

    // An error with the state of the game, from any thread. It is also sent while ExceptionsToLog lasts.
    static void LogError(const std::string& message);
    // Says at which node. Main thread.
    static void LogError(const Node* context, const std::string& message);

    // One is reported at a time. What fails meanwhile only stands in the log.
    static bool GetLock();
    static void ReleaseLock();
    static inline std::atomic<int> LogLock = 0;

    // Brings the metadata of crash reports up to date. Does nothing off the main thread.
    static void InvokeCustomMetadataCallback();

    static inline std::atomic<bool> ShowTimestamp = false, ShowFrameNumber = false;
    static inline std::atomic<int> FrameCount = 0;       // the main object counts
    static inline std::atomic<int> ExceptionsToLog = 0;  // error reports still to be sent
    static inline std::function<void()> CallbackSetCustomMetadata;

private:
    static void Write(std::string_view source, std::string_view message, const Node* context = nullptr);
    static void ReportError(const std::string& message, const std::string& stack);

    static inline std::atomic<int> enabledLevels = -1;
    static inline std::atomic<bool> hasSettings = false;
};

}  // namespace game
