// UiCanvas_Shop: a gift that is there anew every few hours, and what coins buy. Where the publisher's store is open, also what
// costs real money.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Template.h"
#include "game/config/Shop.h"
#include "game/ui/menu/shop/SellingPanel.h"

namespace game {

class ShopItemTemplate;

class UiCanvas_Shop final : public SellingPanel {
public:
    Ref<Rectangle> ShopItemsLayout;
    std::shared_ptr<Template> ShopOfferTemplate, FreeItemTemplate, ShopTemplate;
    Ref<Node> RestoreButton;  // only where something is sold for money
    FIELDS_OF(SellingPanel, ShopItemsLayout, ShopOfferTemplate, FreeItemTemplate, ShopTemplate, RestoreButton)
    OPERATIONS(FreeItem_Clicked, SpecialOffer_Clicked, ShopItem_Clicked, RestorePurchasesClicked, RewardPopupClosed)

    // ---- its buttons
    // Takes the gift, or shows a video for it when it isn't time yet.
    void FreeItem_Clicked();
    void SpecialOffer_Clicked();
    void ShopItem_Clicked(const std::string& card);
    void RestorePurchasesClicked();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnClosing() override;
    void OnUpdate() override;
    void closeButton_Clicked() override;

private:
    struct Card {
        ShopItem item;
        Ref<ShopItemTemplate> view;
        bool CostsMoney() const { return view && item.priceInCoins < 1; }
    };
    Card AddCard(const std::shared_ptr<Template>& source, const ShopItem& item);

    void PopulateShop();
    void CreateSpecialOffer();
    void AddItem(const ShopItem& item);
    void ShowNextFreeItem();
    void RefreshCards();
    void RefreshFreeItemCard();
    bool TakeClick();
    void OnRewardSeen(bool hasNewCharacter) override;

    static const ShopItem* FreeItem();  // the present one, or none
    static int64_t SecondsUntilFreeItem();
    static void WatchVideo();
    static void ClaimFreeItem();

    Ref<ShopItemTemplate> freeItemCard;
    Card specialOffer;
    std::vector<Card> itemCards;
    float refreshTimer = 1;    // seconds until the cards are looked at again
    bool clickLocked = false;  // until then
};

}  // namespace game
