// ForcedAds: advertisements that nobody has asked for, on the way out of a run. There are none: whoever brings some puts them in.
#pragma once

#include <functional>

#include "engine/core/Enum.h"
#include "game/foundation/Namespace.h"

namespace game {

// Where the player goes after it. Reports carry the names.
ENGINE_ENUM(AdPlacement, uint8_t, forcedAd_missionComplete_interstitial, forcedAd_restartMission_interstitial,
            forcedAd_restartFreeRun_interstitial, forcedAd_closeGameOver)

class ForcedAds {
public:
    // Shows one, and calls back when it is closed, however it went.
    using Show = std::function<void(AdPlacement placement, std::function<void()> onClosed)>;
    static inline Show show;

    // Not in each run, and never without one to show.
    static bool IsDue();
};

}  // namespace game
