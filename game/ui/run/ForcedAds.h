// ForcedAds: advertisements that nobody has asked for, on the way out of a run.
#pragma once

#include "engine/core/Enum.h"
#include "game/foundation/Namespace.h"

namespace game {

// Where the player goes after it, or what he gets for it. Reports carry the names.
ENGINE_ENUM(AdPlacement, uint8_t, forcedAd_missionComplete_interstitial, forcedAd_restartMission_interstitial,
            forcedAd_restartFreeRun_interstitial, forcedAd_closeGameOver, double_coins, double_energy)

class ForcedAds {
public:
    // Not in each run, and never without one to show.
    static bool IsDue();
    // Over whatever comes next: not every publisher tells when it is closed.
    static void Show(AdPlacement placement);
};

}  // namespace game
