/*
 * Shows one of the configured special offers and sells it through the Till. init closes the dialog
 * again if the offer is gone, brings no new character or can't be sold here. After a purchase the
 * dialog stays until the reward has been seen, and OnRewardSeen closes it.
 */
#include "game/ui/menu/shop/UICanvas_SpecialOffer.h"

#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/ui/menu/shop/ShopItemTemplate.h"
#include "game/ui/menu/shop/Till.h"

namespace game {

void UICanvas_SpecialOffer::init(const PanelArgs& args, const PanelLoads&) {
    offerItem = Find(args.Get<int>(0, -1));
    triggered = args.Get<bool>(1);
    fromPanel = args.Get<PanelId>(2);
    const bool isNew = ShopItemTemplate::NewCharacterIn(offerItem) != CharacterType::None;
    // Find gives an empty item for a bad index, and NewCharacterIn turns that into None, so this
    // one check covers it too.
    if (args.Count() != 3 || !isNew || !Till::Sells(offerItem)) return Close(false, false);
    Offer->ShowCharacterOffer(offerItem);
}

// Offers that were missed or bought don't come again. An empty one when there is none.
ShopItem UICanvas_SpecialOffer::Find(int index) {
    const std::vector<ShopItem>& offers = Configs().shop.SpecialOffers;
    // The saved number counts the offers that are over, from the front of the list. With 2 of them
    // over, index 1 is refused and index 2 is the first that can be shown.
    const bool isValid =
        index >= 0 && index >= Data().GetInt(IntValueKey::Shop_OffersMissedOrBought) && index < static_cast<int>(offers.size());
    return isValid ? offers[index] : ShopItem();
}

void UICanvas_SpecialOffer::OnUpdate() {
    // Asked on each update, as the item stops being ready while the store is busy with it and may
    // be ready again after a failure.
    if (!isClosing()) Offer->EnableButton(Till::IsReadyFor(offerItem));
}

void UICanvas_SpecialOffer::BuyOfferClicked() {
    if (isClosing()) return;
    buyAttempts++;
    ReportOffer("buy", offerItem, triggered, fromPanel);
    Till::Buy(offerItem);
}

void UICanvas_SpecialOffer::OnRewardSeen(bool) {
    if (!isClosing()) Close(false, false);
}

}  // namespace game
