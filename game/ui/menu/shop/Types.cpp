/*
 * Makes the shop's panels and their parts known to the engine's ComponentType, each under a text
 * name, in a single call. Register takes the class itself, which is why all their headers are
 * included here.
 */
#include "game/ui/menu/shop/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/ui/menu/shop/NumberedText.h"
#include "game/ui/menu/shop/OfferButton.h"
#include "game/ui/menu/shop/OfferLayout.h"
#include "game/ui/menu/shop/ShelfLayout.h"
#include "game/ui/menu/shop/ShopItemTemplate.h"
#include "game/ui/menu/shop/TextLinks.h"
#include "game/ui/menu/shop/UICanvas_SpecialOffer.h"
#include "game/ui/menu/shop/UiCanvas_AgeGate.h"
#include "game/ui/menu/shop/UiCanvas_OfferView.h"
#include "game/ui/menu/shop/UiCanvas_Shop.h"

namespace game {

void RegisterShopTypes() {
    // The text repeats the class name letter for letter, with UICanvas_ and UiCanvas_ kept apart.
    // Whoever renames a class has to look at both.
    ComponentType::Register<UiCanvas_Shop>("UiCanvas_Shop");
    ComponentType::Register<UiCanvas_OfferView>("UiCanvas_OfferView");
    ComponentType::Register<UICanvas_SpecialOffer>("UICanvas_SpecialOffer");
    ComponentType::Register<UiCanvas_AgeGate>("UiCanvas_AgeGate");

    ComponentType::Register<ShelfLayout>("ShelfLayout");
    ComponentType::Register<ShopItemTemplate>("ShopItemTemplate");
    ComponentType::Register<OfferButton>("OfferButton");
    ComponentType::Register<OfferLayout>("OfferLayout");
    ComponentType::Register<TextLinks>("TextLinks");
    ComponentType::Register<NumberedText>("NumberedText");
}

}  // namespace game
