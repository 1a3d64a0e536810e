/*
 * Checks an item's placements and finds the list that belongs to a product type.
 */
#include "game/config/Shop.h"

namespace game {

bool ShopItem::IsFor(IAPPlacement placement) const {
    return std::ranges::find(placements, placement) != placements.end();
}

// The pointer leads to the shop's own list, so changes made through it reach the shop. Other types
// give null, which callers must check.
std::vector<ShopItem>* Shop::ListOf(ShopProductType type) {
    switch (type) {
        case ShopProductType::ShopItem:
            return &ShopItems;
        case ShopProductType::FreeItem:
            return &PossibleFreeItems;
        case ShopProductType::SpecialOffer:
            return &SpecialOffers;
        case ShopProductType::Subscription:
            return &Subscriptions;
    }
    return nullptr;
}

}  // namespace game
