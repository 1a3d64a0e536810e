// UiCanvas_OfferView: one offer, large. How it looks is told by the template of its layout. When it closes, the screen that it
// came over goes on.
#pragma once

#include "engine/routine/Routine.h"
#include "engine/ui/Label.h"
#include "game/config/Shop.h"
#include "game/ui/menu/shop/SellingPanel.h"

namespace game {

class OfferLayout;

class UiCanvas_OfferView final : public SellingPanel {
public:
    Ref<Rectangle> offerLayoutHolder;
    Ref<Node> OfferTimerRect;  // for offers that end
    Ref<Label> OfferTimerText;
    FIELDS_OF(SellingPanel, offerLayoutHolder, OfferTimerRect, OfferTimerText)
    OPERATIONS(BuyOfferClicked, RestoreClicked, PrivacyPolicyClicked, TermsOfServiceClicked, RewardPopupClosed)

    // `triggered`: nobody has asked for it.
    static PanelArgs GetArgs(const ShopItem& offer, bool triggered, PanelId fromPanel) {
        return PanelArgs(offer, triggered, fromPanel);
    }
    const ShopItem& Offer() const { return shopItem; }
    bool triggered = false;
    PanelId fromPanel = PanelId::None;

    // ---- its buttons
    void BuyOfferClicked();
    void RestoreClicked();
    void PrivacyPolicyClicked();
    void TermsOfServiceClicked();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void OnClosing() override;
    void OnUpdate() override;

private:
    Routine LoadLayout();
    void BeginHours() const;
    void ShowTimeLeft();
    void TellScreenBelow();
    void OnRewardSeen(bool hasNewCharacter) override;

    ShopItem shopItem;
    Ref<OfferLayout> layout;
    bool wasBought = false;
    bool resourcesWereVisible = false;
    int64_t secondsLeft = -1;  // as they are shown
    RoutineScheduler ownRoutines;
};

}  // namespace game
