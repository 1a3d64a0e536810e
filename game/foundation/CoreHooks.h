// What the foundation asks of the layers above it. The application core fills these in at its start; until then each
// one answers as it stands here.
#pragma once

#include <algorithm>
#include <cmath>
#include <functional>
#include <string>

#include "engine/core/Math.h"
#include "engine/core/Time.h"
#include "game/foundation/MTRandom.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Camera;
}

namespace game {

class BundleAssetLoad;
class Mission;

struct CoreHooks {
    // ---- error reports
    // What describes the state of the game, one "key: value" a line.
    std::function<std::string()> errorMetadata = [] { return std::string(); };
    // Without a stack it is the caller's.
    std::function<void(const std::string& message, const std::string& stack)> sendError = [](const std::string&,
                                                                                             const std::string&) {};
    // Of whoever reports an error. Any thread.
    std::function<std::string()> stackTrace = [] { return std::string(); };
    // Any thread. None: errors of other threads are only logged.
    std::function<void(std::function<void()>)> runOnMainThread;

    // ---- debug switches of the features
    // Of 100 objects that a pool could hand out, so many are made anew instead.
    std::function<int()> instantiatePooledItemPercentage = [] { return 0; };

    // ---- resources
    // What stands before the names of content: 0 for most, 1 for pictures.
    std::function<std::string(int pathIndex)> bundleResourcesPath = [](int) { return std::string(); };
    std::function<int()> unscaledDeltaTimeMillis = [] { return ToInt(std::min(Time::UnscaledDelta(), 1.0f) * 1000); };
    // Tell the player that the program waits for its content, and that it goes on.
    std::function<void(const BundleAssetLoad&)> asyncLoadStuck = [](const BundleAssetLoad&) {};
    std::function<void(const BundleAssetLoad&)> stuckAsyncLoadFinished = [](const BundleAssetLoad&) {};
    // While the menu is loaded, content may be missing.
    std::function<bool()> menuIsLoading = [] { return false; };

    // ---- texts
    // Tells the player that one of the game's own files can't be read, so that it can't go on.
    std::function<std::string(const std::string& file)> damagedContent = [](const std::string& file) {
        return "Can't read " + file;
    };
    // How the player's language writes days, hours, minutes and seconds.
    std::function<std::string()> durationFormat = [] { return std::string("{0}d {1}h {2}m {3}s"); };

    // ---- the run
    std::function<const Mission*()> currentMission = []() -> const Mission* { return nullptr; };
    // How far the runner has come; before everything else while there is none.
    std::function<float()> runnerZ = [] { return -INFINITY; };
    // Open, or about to be.
    std::function<bool()> pauseMenuIsOpen = [] { return false; };
    // The one that menus and the run look through; none at first.
    std::function<Camera*()> activeCamera = []() -> Camera* { return nullptr; };

    // The generator for all that needs no sequence of its own.
    std::function<MTRandom&()> generalRandom = []() -> MTRandom& {
        static MTRandom random;
        return random;
    };

    static CoreHooks& Get() {
        static CoreHooks hooks;
        return hooks;
    }
};

}  // namespace game
