// PlayerShop: the free item of the shop, and what offers and videos the player is shown. Part of DataHandler.
#pragma once

#include "game/data/PlayerRules.h"
#include "game/data/Reasons.h"

namespace game {

class PlayerShop : protected PlayerRules {
public:
    // Chooses the next free item when there is none. Whether there was one before.
    bool checkFreeItemAvailability();
    // Gives what the free item of that number holds. Nothing is sold: the other kinds of purchase do nothing.
    void HandlePurchase(int index, bool free, bool special, CurrencyGainReason reason, bool subscription);

    bool ShouldInterstitialBeShown() const;
    // Offers open by themselves on the player's first days.
    bool AreOffersStillForced() const;

protected:
    void CheckFreeItemTimer();

private:
    int64_t WaitFor(int index) const;
};

}  // namespace game
