/*
 * Hands out the free item, and grants what is bought for coins or real money or restored. All of
 * these end in Give, which opens chests, passes the rest on as currency and shows the result. The
 * free item lives in a saved index and the time at which its wait is over. A purchase is guarded
 * by the item's own flag: GivePurchase sets it and gives nothing when it is already set.
 */
#include "game/data/PlayerShop.h"

#include "game/app/MainBase.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/data/PlayerScreens.h"

namespace game {

namespace {

bool Lasts(GlobalType type) {
    using enum GlobalType;
    constexpr GlobalType lasting[] = {Reward_NoAds,           Reward_IncreaseMaxEnergy, Reward_UnlockCharacter,
                                      Reward_UnlockAccessory, Reward_UnlockSite,        Reward_UnlockPowerUp};
    return std::ranges::find(lasting, type) != std::end(lasting);
}

}  // namespace

int64_t PlayerShop::WaitFor(int index) const {
    // Widened before multiplying, so many hours don't overflow. The index has to be valid, as at()
    // throws otherwise.
    return int64_t{Configs().shop.PossibleFreeItems.at(index).availabilityInHours} * Hour;
}

bool PlayerShop::checkFreeItemAvailability() {
    const int count = static_cast<int>(Configs().shop.PossibleFreeItems.size());
    const int index = Values().GetInt(IntValueKey::Shop_FreeItemIndex);
    const bool wasSet = index >= 0;
    // An index past the end is left over when the list has become shorter; it is replaced like a
    // missing one, though wasSet still tells that there was one.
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
    // The timer can't rightly be further off than the whole wait. With a wait of 4 hours set at
    // 10:00 for 14:00, a clock put back to 8:00 sees 6 hours and starts again, for 12:00.
    if (IsAhead(Values().GetInt(IntValueKey::Shop_FreeItemTimer), NowLocal(), WaitFor(index)))
        Values().SetInt(IntValueKey::Shop_FreeItemTimer, After(NowLocal(), WaitFor(index)));
}

void PlayerShop::TakeFreeItem() {
    const int index = Values().GetInt(IntValueKey::Shop_FreeItemIndex);
    // Cleared so that checkFreeItemAvailability draws anew; the index was read before. Whether the
    // wait is over isn't asked here, so the caller has to know.
    Values().SetInt(IntValueKey::Shop_FreeItemIndex, -1);
    HandlePurchase(index, true, false, CurrencyGainReason::shop_free, false);
    checkFreeItemAvailability();
}

void PlayerShop::HandlePurchase(int index, bool free, bool, CurrencyGainReason reason, bool) {
    const std::vector<ShopItem>& items = Configs().shop.PossibleFreeItems;
    if (free && index >= 0 && index < static_cast<int>(items.size())) Give(items[index].itemValues, reason);
}

void PlayerShop::Give(const std::vector<Value>& values, CurrencyGainReason reason) {
    // A copy, so the list holds still even if giving changes the one that was passed in.
    const std::vector<Value> granted = values;
    std::vector<Value> fromChests;
    for (const Value& value : granted) {
        if (IsChest(value.Type))
            std::ranges::move(Data().OpenChest(value.Type, reason), std::back_inserter(fromChests));
        else
            Data().GiveCurrency(value.Type, value.Amount, reason, true);
    }
    if (!granted.empty()) PlayerScreens::Get().ShowBoughtPurchase(granted, fromChests);
}

// ---------------------------------------------------------------------------------------------------- what is sold

bool PlayerShop::IsOfUse(const Value& value) const {
    switch (value.Type) {
        case GlobalType::Currency_Energy:
            // It has to fit whole: with room for 4, a pack of 5 is of no use.
            return value.Amount <= Data().MaxEnergy() - Data().GetEnergyAmount();
        case GlobalType::Reward_UnlockCharacter:
            return !Data().IsCharacterUnlocked(static_cast<CharacterType>(value.Amount));
        case GlobalType::Reward_NoAds:
            return !Values().GetFlag(FlagValueKey::No_Ads_Bought);
        default:
            return true;
    }
}

bool PlayerShop::CanUse(const ShopItem& item) const {
    if (Values().GetFlag(item.nonConsumableSaveValue)) return false;
    // One useful value is enough for a bundle. An item that holds nothing is refused unless it is
    // a subscription.
    return item.isSubscription || std::ranges::any_of(item.itemValues, [&](const Value& value) { return IsOfUse(value); });
}

bool PlayerShop::BuyForCoins(const ShopItem& item) {
    // A price below 1 means that it isn't sold for coins. Use is checked before paying, so no
    // coins go for something he can't use.
    if (item.priceInCoins < 1 || !CanUse(item)) return false;
    if (!Data().TrySpendCoins(item.priceInCoins, CurrencyUseReason::buy_resources)) return false;
    PlayerScreens::Get().RefreshCoins();
    GivePurchase(item);
    return true;
}

void PlayerShop::GivePurchase(const ShopItem& item) {
    if (Values().GetFlag(item.nonConsumableSaveValue)) return;
    // Set before anything is given, so a second call for the same purchase stops at the check
    // above.
    Values().SetFlag(item.nonConsumableSaveValue, true);
    if (item.isSubscription) GiveBenefits(item);
    Give(item.itemValues, CurrencyGainReason::none);
}

void PlayerShop::GiveBenefits(const ShopItem& subscription) {
    for (const SubscriberBenefits& benefits : Configs().shop.subscriberBenefits) {
        if (benefits.requiredSaveValue != subscription.nonConsumableSaveValue) continue;
        for (const SubscriberBenefit& benefit : benefits.subscriberBenefits) {
            // Each benefit has a flag of its own and is passed over while that is set.
            if (Values().GetFlag(benefit.benefitSaveValueFlag)) continue;
            Values().SetFlag(benefit.benefitSaveValueFlag, true);
            Data().GiveCurrency(benefit.itemValue.Type, benefit.itemValue.Amount, CurrencyGainReason::none, true);
        }
    }
}

void PlayerShop::RestorePurchase(const ShopItem& item) {
    // Without a flag there is no record of a single purchase to restore.
    if (item.nonConsumableSaveValue == FlagValueKey::None) return;
    ShopItem lasting = item;
    // Of a bundle with coins and no ads, only no ads comes back; otherwise each restore on a new
    // device would bring the coins again.
    std::erase_if(lasting.itemValues, [](const Value& value) { return !Lasts(value.Type); });
    GivePurchase(lasting);
}

bool PlayerShop::ShouldInterstitialBeShown() const {
    const int interval = Configs().RunCountForForcedAd;
    // With an interval of 3 and the last ad on run 10, the next is due from run 13. An interval
    // below 1 makes one due at any time.
    return interval < 1 ||
           Values().GetStat(StatValueKey::CountRuns) >= int64_t{Values().GetInt(IntValueKey::AdWatchedOnRunNumber)} + interval;
}

bool PlayerShop::AreOffersStillForced() const {
    // With 3 days set, counts 0 to 2 are forced; 0 days turn it off.
    return Values().GetInt(IntValueKey::ForcedOfferDays) < Configs().shop.daysOffersAreForced;
}

}  // namespace game
