// What a crash leaves behind: its cause, the call stack and what the program last said about itself. It goes to
// standard error and to "crash.txt" in the persistent folder.
#pragma once

#include <string_view>

namespace engine {

class CrashReport {
public:
    // From now on, for fatal signals and uncaught exceptions.
    static void Install();
    // Replaces the text under that key. No secrets. Main thread.
    static void Set(std::string_view key, std::string_view text);
};

}  // namespace engine
