/*
 * Decides whether an item can be paid for and carries the payment out. Buy asks IsReadyFor again
 * and then takes coins at once or goes to the store, whose answer comes back through callbacks.
 * Until then the shopID is in waiting, which keeps the item from being bought a second time.
 */
#include "game/ui/menu/shop/Till.h"

#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"

namespace game {

bool Till::Sells(const ShopItem& item) {
    return item.priceInCoins > 0 || SdkService::Get().CanBuy(item.shopID);
}

bool Till::IsReadyFor(const ShopItem& item) {
    return Sells(item) && !waiting.contains(item.shopID) && Data().CanUse(item);
}

std::string Till::PriceOf(const ShopItem& item) {
    if (item.priceInCoins < 1) return SdkService::Get().GetPrice(item.shopID);
    return std::to_string(item.priceInCoins);
}

void Till::Buy(const ShopItem& item) {
    if (!IsReadyFor(item)) return;
    if (item.priceInCoins > 0)
        Data().BuyForCoins(item);
    else
        PayWithMoney(item);
}

void Till::PayWithMoney(const ShopItem& item) {
    waiting.insert(item.shopID);
    // Also after a failure: then he has paid all the same.
    auto onSuccess = [item, isGiven = std::make_shared<bool>(false)] {
        // waiting is static and the item was copied into the callback, so the answer needs no
        // panel to be open.
        waiting.erase(item.shopID);
        // The flag is shared by all copies of this callback. A second answer finds it true and
        // gives nothing more.
        if (std::exchange(*isGiven, true) || !DataHandler::instance) return;
        Data().GivePurchase(item);
        Data().SaveAndSend();
    };
    SdkService::Get().Buy(item.shopID, onSuccess, [id = item.shopID] { waiting.erase(id); });
}

void Till::Restore() {
    SdkService::Get().RestorePurchases([](const std::string& shopID) {
        if (!DataHandler::instance) return;
        const Shop& shop = Configs().shop;
        // The store knows just the shopID, so the item is looked up in all three lists.
        for (const std::vector<ShopItem>* list : {&shop.SpecialOffers, &shop.Subscriptions, &shop.ShopItems})
            for (const ShopItem& item : *list)
                if (item.shopID == shopID) Data().RestorePurchase(item);
    });
}

}  // namespace game
