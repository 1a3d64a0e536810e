// PlayerShop: what the player gets in the shop, and what offers and videos he is shown. Part of DataHandler.
#pragma once

#include "game/config/Value.h"
#include "game/data/PlayerRules.h"
#include "game/data/Reasons.h"

namespace game {

struct ShopItem;

class PlayerShop : protected PlayerRules {
public:
    // ---- the free item
    // Chooses the next one when there is none. Whether there was one before.
    bool checkFreeItemAvailability();
    // Gives it, and chooses the next one.
    void TakeFreeItem();
    // Gives what the free item of that number holds. The other kinds of purchase do nothing: what is sold goes the ways below.
    void HandlePurchase(int index, bool free, bool special, CurrencyGainReason reason, bool subscription);

    // ---- what is sold
    // Not what he can have only once and has, nor energy that he has no room for.
    bool CanUse(const ShopItem& item) const;
    // For coins. Says so, and offers a way to coins, when there are too few.
    bool BuyForCoins(const ShopItem& item);
    // He has paid with real money.
    void GivePurchase(const ShopItem& item);
    // He has bought it before, maybe on another device: what lasts is his again.
    void RestorePurchase(const ShopItem& item);

    bool ShouldInterstitialBeShown() const;
    // Offers open by themselves on the player's first days.
    bool AreOffersStillForced() const;

protected:
    void CheckFreeItemTimer();

private:
    int64_t WaitFor(int index) const;
    bool IsOfUse(const Value& value) const;
    void Give(const std::vector<Value>& values, CurrencyGainReason reason);
    void GiveBenefits(const ShopItem& subscription);
};

}  // namespace game
