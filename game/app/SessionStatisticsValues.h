// SessionStatisticsValues: which offers have already come up by themselves since the player began to play.
#pragma once

#include <set>

#include "game/config/Shop.h"

namespace game {

class SessionStatisticsValues {
public:
    void MarkPlacementShown(IAPPlacement placement) { shown.insert(placement); }
    // Also true of places at which no offer comes up by itself.
    bool WasPlacementShown(IAPPlacement placement) const {
        bool isAutomatic = placement == IAPPlacement::ContinueWithAd_Autom ||
                           placement == IAPPlacement::SingleRunBonusCharAd_Autom ||
                           placement == IAPPlacement::CharactersScrolledThrough;
        return !isAutomatic || shown.contains(placement);
    }

private:
    std::set<IAPPlacement> shown;
};

}  // namespace game
