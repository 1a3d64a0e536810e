/*
 * Shows a single offer with a layout that is loaded by name, sells it through the Till and then
 * hands control back to the screen below. init prepares the time limit first and starts loading
 * the layout last, so the panel lives for some frames without one. OnUpdate keeps the time and the
 * button current. However it closes after that, OnClosing brings back the resource bar and lets
 * TellScreenBelow pick the panel that goes on.
 */
#include "game/ui/menu/shop/UiCanvas_OfferView.h"

#include "engine/core/Log.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/data/DataHandler.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/ui/UIController.h"
#include "game/ui/menu/shop/OfferLayout.h"
#include "game/ui/menu/shop/Till.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

void UiCanvas_OfferView::init(const PanelArgs& args, const PanelLoads&) {
    shopItem = args.Get<ShopItem>(0);
    triggered = args.Get<bool>(1);
    fromPanel = args.Get<PanelId>(2);
    // Left before the resource bar is hidden or the hours begin, so a refused offer doesn't use up
    // its time.
    if (args.Count() != 3 || shopItem.nonConsumableSaveValue == FlagValueKey::None) return Close(false, false);

    UIController* bar = UIController::instance.Get();
    if (shopItem.isSubscription && bar && bar->UIResourceCanvas) {
        // Remembered because the bar may have been hidden already, and then OnClosing must leave
        // it so.
        resourcesWereVisible = bar->UIResourceCanvas->node->IsActive();
        bar->EnableDisableResources(false);
    }
    // Has to come before ShowTimeLeft. With a start of 0 the end would lie in 1970, and no time
    // would be left.
    BeginHours();
    ShowTimeLeft();
    ownRoutines.Start(LoadLayout());
}

Routine UiCanvas_OfferView::LoadLayout() {
    auto load =
        ResLoadBase::LoadBundleAssetAsync("Prefabs/Menu/Templates/Offers/" + NameOf(shopItem.layoutType), TemplateEnding, 0, 1);
    while (!load->IsDone()) co_await NextFrame();
    Node* made = Instantiate(load->GetTransform(), offerLayoutHolder->node);
    // Stays empty until the template has arrived, which is why OnUpdate looks at it before using
    // the button.
    layout = made ? made->Get<OfferLayout>() : nullptr;
    // A template that is missing, has no OfferLayout or can't take this offer ends the panel, so
    // the player isn't left before an empty frame.
    if (!layout || !layout->SetupLayout(shopItem)) {
        engine::Log::Error("the offer {} can't be shown as {}", shopItem.shopID, NameOf(shopItem.layoutType));
        Close(false, false);
    }
}

// ---------------------------------------------------------------------------------------------------- offers that end

// Its hours begin when the player sees it first.
void UiCanvas_OfferView::BeginHours() const {
    // A saved 0 means that the offer was not seen yet. Any other value stays, so opening it again
    // doesn't lengthen the time.
    const IntValueKey key = shopItem.availabilityHoursSaveValue;
    if (shopItem.availability == IAPAvailability::AvailableForHours && Data().GetInt(key) == 0)
        Data().SetInt(key, Main::SecondsSinceEpoch());
}

void UiCanvas_OfferView::ShowTimeLeft() {
    if (shopItem.availability != IAPAvailability::AvailableForHours) return;
    const int64_t end =
        int64_t{Data().GetInt(shopItem.availabilityHoursSaveValue)} + int64_t{shopItem.availabilityInHours} * 3600;
    // Never below 0, also when the offer ended long ago. A start at 1000 with 1 hour ends at 4600:
    // at 4599 there is 1 second left, and from 4600 on it is 0.
    const int64_t left = std::max<int64_t>(end - Main::SecondsSinceEpoch(), 0);
    // The text is written when the second changes, not in each frame. The first call gets through
    // because secondsLeft starts at -1.
    if (left == secondsLeft) return;
    // True just for an offer that runs out while it is open. One that opens with nothing left
    // comes from -1, so it hides its timer and stays.
    const bool hasEnded = left == 0 && secondsLeft > 0;
    secondsLeft = left;
    Show(OfferTimerRect, left > 0);
    Write(OfferTimerText, TimeTools::returnTimeInHoursMinutesSecondsFormat_SeparatedByColons(static_cast<int>(left)));
    if (hasEnded) Close(false, false);
}

void UiCanvas_OfferView::OnUpdate() {
    if (isClosing()) return;
    ShowTimeLeft();
    if (layout && layout->BuyButton) layout->BuyButton->SetEnabled(Till::IsReadyFor(shopItem));
}

// ---------------------------------------------------------------------------------------------------- buttons

void UiCanvas_OfferView::BuyOfferClicked() {
    if (isClosing()) return;
    buyAttempts++;
    ReportOffer("buy", shopItem, triggered, fromPanel);
    Till::Buy(shopItem);
}

void UiCanvas_OfferView::RestoreClicked() {
    Till::Restore();
}

void UiCanvas_OfferView::PrivacyPolicyClicked() {
    Main::OpenURL(Settings::instance->generalAssetsSettings->PrivacyPolicyLink);
}

void UiCanvas_OfferView::TermsOfServiceClicked() {
    Main::OpenURL(Settings::instance->generalAssetsSettings->ToSLink);
}

// ---------------------------------------------------------------------------------------------------- its end

void UiCanvas_OfferView::OnRewardSeen(bool) {
    // Set before Close, as OnClosing passes it on to the screen that asked whether to continue the
    // run.
    wasBought = true;
    if (!isClosing()) Close(false, false);
}

void UiCanvas_OfferView::OnClosing() {
    // Still false unless init has hidden the bar for a subscription, so other offers don't bring
    // up a bar that they didn't hide.
    if (resourcesWereVisible && UIController::instance) UIController::instance->EnableDisableResources(true);
    TellScreenBelow();
}

void UiCanvas_OfferView::TellScreenBelow() {
    using enum PanelId;
    using Place = IAPPlacement;
    // The placement stored in the offer decides who is told, not fromPanel, which serves for the
    // report.
    const Place place = shopItem.runtimePlacement;
    if (place == Place::ContinueRun_Autom || place == Place::ContinueWithAd_Autom) {
        auto* continueRun = dynamic_cast<GUIPanel*>(Panels().GetInstance(UiCanvas_ContinueRun));
        // If that panel is gone, nobody is told. The home screen isn't asked in its place.
        if (!continueRun) return;
        Panels().CallPanel(UiCanvas_ContinueRun, "EnablePanel", "1");
        // Called after the panel was enabled again, with wasBought telling it whether the offer
        // was taken.
        continueRun->PopupClosed(UiCanvas_OfferView, PopupType::None, wasBought);
    } else if (place == Place::SingleRunBonusCharAd_Autom && Panels().isPanelActive(UiCanvas_SingleRunUnlock)) {
        Panels().CallPanel(UiCanvas_SingleRunUnlock, "GetForOneRunClicked");
    } else {
        // All other placements end here, also the one for a single run when its panel isn't
        // active. After a game start the rewards are looked at first, and then in any case the
        // offer buttons.
        if (place == Place::GameStart_Autom) Panels().CallPanel(UiCanvas_Home, "CheckStartUpRewards");
        Panels().CallPanel(UiCanvas_Home, "CheckOfferButtons");
    }
}

}  // namespace game
