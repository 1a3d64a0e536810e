#include "game/data/PlayerShop.h"

#include "game/app/MainBase.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/data/PlayerScreens.h"

namespace game {

int64_t PlayerShop::WaitFor(int index) const {
    return int64_t{Configs().shop.PossibleFreeItems.at(index).availabilityInHours} * Hour;
}

bool PlayerShop::checkFreeItemAvailability() {
    const int count = static_cast<int>(Configs().shop.PossibleFreeItems.size());
    const int index = Values().GetInt(IntValueKey::Shop_FreeItemIndex);
    const bool wasSet = index >= 0;
    const bool isMissing = index < 0 || index >= count || Values().GetInt(IntValueKey::Shop_FreeItemTimer) == 0;
    if (isMissing && count > 0) {
        const int chosen = static_cast<int>(MainBase::RandomGenerator.NextUpTo(static_cast<uint32_t>(count) - 1));
        Values().SetInt(IntValueKey::Shop_FreeItemIndex, chosen);
        Values().SetInt(IntValueKey::Shop_FreeItemTimer, After(NowLocal(), WaitFor(chosen)));
    }
    return wasSet;
}

void PlayerShop::CheckFreeItemTimer() {
    const int index = Values().GetInt(IntValueKey::Shop_FreeItemIndex);
    if (index < 0 || index >= static_cast<int>(Configs().shop.PossibleFreeItems.size())) return;
    if (IsAhead(Values().GetInt(IntValueKey::Shop_FreeItemTimer), NowLocal(), WaitFor(index)))
        Values().SetInt(IntValueKey::Shop_FreeItemTimer, After(NowLocal(), WaitFor(index)));
}

void PlayerShop::HandlePurchase(int index, bool free, bool, CurrencyGainReason reason, bool) {
    const std::vector<ShopItem>& items = Configs().shop.PossibleFreeItems;
    if (!free || index < 0 || index >= static_cast<int>(items.size())) return;
    const std::vector<Value> granted = items[index].itemValues;
    std::vector<Value> fromChests;
    for (const Value& value : granted) {
        if (IsChest(value.Type))
            std::ranges::move(Data().OpenChest(value.Type, reason), std::back_inserter(fromChests));
        else
            Data().GiveCurrency(value.Type, value.Amount, reason, true);
    }
    if (!granted.empty()) PlayerScreens::Get().ShowBoughtPurchase(granted, fromChests);
}

bool PlayerShop::ShouldInterstitialBeShown() const {
    const int interval = Configs().RunCountForForcedAd;
    return interval < 1 ||
           Values().GetStat(StatValueKey::CountRuns) >= int64_t{Values().GetInt(IntValueKey::AdWatchedOnRunNumber)} + interval;
}

bool PlayerShop::AreOffersStillForced() const {
    return Values().GetInt(IntValueKey::ForcedOfferDays) < Configs().shop.daysOffersAreForced;
}

}  // namespace game
