// UICanvas_SpecialOffer: a dialog that offers a character, and maybe one thing more.
#pragma once

#include "game/config/Shop.h"
#include "game/ui/menu/shop/SellingPanel.h"

namespace game {

class ShopItemTemplate;

class UICanvas_SpecialOffer final : public SellingPanel {
public:
    Ref<ShopItemTemplate> Offer;
    FIELDS_OF(SellingPanel, Offer)
    OPERATIONS(BuyOfferClicked, RewardPopupClosed)

    // The number among the special offers of the configuration. `triggered`: nobody has asked for it.
    static PanelArgs GetArgs(int offerIndex, bool triggered, PanelId fromPanel) {
        return PanelArgs(offerIndex, triggered, fromPanel);
    }
    ShopItem offerItem;
    bool triggered = false;
    PanelId fromPanel = PanelId::None;

    void BuyOfferClicked();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void OnUpdate() override;

private:
    static ShopItem Find(int index);
    void OnRewardSeen(bool hasNewCharacter) override;
};

}  // namespace game
