/*
 * Loads an offer's first image only when it differs from the last; without images nothing changes.
 */
#include "game/ui/menu/shop/OfferButton.h"

#include "game/ui/menu/shop/ShopItemTemplate.h"

namespace game {

void OfferButton::ShowPictureOf(const ShopItem& offer) {
    if (offer.itemImages.empty() || std::exchange(shown, offer.itemImages[0]) == offer.itemImages[0]) return;
    ShopItemTemplate::Load(Picture, shown);
}

}  // namespace game
