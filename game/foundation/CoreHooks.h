// What the foundation asks of the layers above it. The application core fills these in at its start; until then each
// one answers as it stands here.
#pragma once

#include <functional>
#include <string>

#include "game/foundation/Namespace.h"

namespace game {

struct CoreHooks {
    // ---- error reports
    // What describes the state of the game, one "key: value" a line.
    std::function<std::string()> errorMetadata = [] { return std::string(); };
    std::function<void(const std::string& message)> sendError = [](const std::string&) {};
    // Any thread. None: errors of other threads are only logged.
    std::function<void(std::function<void()>)> runOnMainThread;

    static CoreHooks& Get() {
        static CoreHooks hooks;
        return hooks;
    }
};

}  // namespace game
