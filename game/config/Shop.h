// What the shop and the offers of other screens can give.
#pragma once

#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/Value.h"
#include "game/config/enums/FlagValueKey.h"
#include "game/config/enums/IntValueKey.h"
#include "game/config/enums/SpriteId.h"
#include "game/foundation/Namespace.h"

namespace game {

enum class TextId : int32_t;

// Where an offer is made. Those that end in _Autom open by themselves.
ENGINE_ENUM(IAPPlacement, int32_t, None, ShopOnly, MainMenuLeft, MainMenuRight, ContinueWithAd_Autom, SingleRunBonusCharAd_Autom,
            ContinueRun_Autom, MenuBackgroundCharacter, MainMenuBottomRight, GameStart_Autom, CharactersScrolledThrough,
            ReturnToMainMenu_Autom)

ENGINE_ENUM(IAPAvailability, int32_t, UnAvailable, RestorableOnly, Available, AvailableForHours)

// Each is a template of that name.
ENGINE_ENUM(OfferLayoutType, int32_t, OfferLayout_Default, OfferLayout_DisableAds, OfferLayout_Lawkeeper, OfferLayout_HeroLeague,
            OfferLayout_KeepRunning, OfferLayout_Subscription_v1, OfferLayout_Subscription_v2, OfferLayout_Subscription_v3,
            OfferLayout_Subscription_v4, OfferLayout_Subscription_v5, OfferLayout_Subscription_v1_ACB)

struct ShopItem {
    std::string shopID;
    TextId itemName{};
    FlagValueKey nonConsumableSaveValue = FlagValueKey::None;  // set once the player has it; None: no offer
    std::vector<Value> itemValues;
    TextId offerDescription{}, secondOfferDescription{};
    std::vector<SpriteId> itemImages;  // one for each value
    std::vector<TextId> itemNames;
    bool showValueStamp = false;
    TextId valueStampText{};
    std::string valueStampTextArg;
    int availabilityInHours = 0;
    IAPAvailability availability = IAPAvailability::UnAvailable;
    IntValueKey availabilityHoursSaveValue = IntValueKey::None;  // when the hours began, seconds since the epoch
    std::vector<IAPPlacement> placements;
    IAPPlacement runtimePlacement = IAPPlacement::None;  // the one that it was asked for
    OfferLayoutType layoutType = OfferLayoutType::OfferLayout_Default;
    bool isSubscription = false;
    int priceInCoins = 0;  // 0: it costs real money, and is had where the publisher's store has it
    FIELDS(shopID, itemName, nonConsumableSaveValue, itemValues, offerDescription, secondOfferDescription, itemImages, itemNames,
           showValueStamp, valueStampText, valueStampTextArg, availabilityInHours, availability, availabilityHoursSaveValue,
           placements, runtimePlacement, layoutType, isSubscription, priceInCoins)

    bool IsFor(IAPPlacement placement) const;
};

struct SubscriberBenefit {
    TextId itemName{};
    SpriteId itemImage = SpriteId::None;
    Value itemValue;
    FlagValueKey benefitSaveValueFlag = FlagValueKey::None;
    FIELDS(itemName, itemImage, itemValue, benefitSaveValueFlag)
};

// What comes with a subscription, named by its flag.
struct SubscriberBenefits {
    FlagValueKey requiredSaveValue = FlagValueKey::None;
    std::vector<SubscriberBenefit> subscriberBenefits;
    FIELDS(requiredSaveValue, subscriberBenefits)
};

// The lists of the shop, as A/B groups name them.
ENGINE_ENUM(ShopProductType, int32_t, ShopItem, FreeItem, SpecialOffer, Subscription)

struct Shop {
    std::vector<ShopItem> ShopItems;
    std::vector<ShopItem> PossibleFreeItems;
    std::vector<ShopItem> SpecialOffers;
    std::vector<ShopItem> Subscriptions;
    std::vector<SubscriberBenefits> subscriberBenefits;
    int daysOffersAreForced = 0;  // so many days offers open by themselves
    FIELDS(ShopItems, PossibleFreeItems, SpecialOffers, Subscriptions, subscriberBenefits, daysOffersAreForced)

    // None for a number that is no type.
    std::vector<ShopItem>* ListOf(ShopProductType type);
};

}  // namespace game
