/*
 * Builds the shop's cards, sells what is on them and gives out the free item. PopulateShop makes
 * the cards for the offer, the gift and the goods in this order, and from then on RefreshCards
 * just updates their buttons and notes, about once a second and after a purchase. Clicks go
 * through TakeClick, which shares its timer with that refresh. The gift has a path of its own: it
 * is claimed when its time has come, or earlier for a video.
 */
#include "game/ui/menu/shop/UiCanvas_Shop.h"

#include "engine/core/Time.h"
#include "game/app/EventArguments.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/UIController.h"
#include "game/ui/menu/shop/ShopItemTemplate.h"
#include "game/ui/menu/shop/Till.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

// Others can't be shown on a card.
bool FitsOnCard(const ShopItem& item) {
    return item.itemValues.size() == 1 && item.itemImages.size() == 1;
}

bool HasEnergy(const ShopItem& item) {
    // The first value is there because PopulateShop puts nothing into itemCards that FitsOnCard
    // has refused.
    return item.itemValues[0].Type == GlobalType::Currency_Energy;
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- cards

void UiCanvas_Shop::init(const PanelArgs&, const PanelLoads&) {
    if (UIController::instance) UIController::instance->SetEnergyVisible(false);
    PopulateShop();
}

void UiCanvas_Shop::show() {
    // Counts a visit just when the gift can be had without waiting.
    if (SecondsUntilFreeItem() < 1) Data().userData.AddInt(IntValueKey::Hint_Shop_Seen_Count, 1);
}

void UiCanvas_Shop::PopulateShop() {
    SceneTools::destroyChildren(ShopItemsLayout->node);
    CreateSpecialOffer();
    // Comes before FreeItem reads the index, so that the card is made from what this check leaves
    // behind.
    Data().checkFreeItemAvailability();
    if (const ShopItem* item = FreeItem(); item && FitsOnCard(*item)) freeItemCard = AddCard(FreeItemTemplate, *item).view;
    for (const ShopItem& item : Configs().shop.ShopItems)
        if (FitsOnCard(item) && Till::Sells(item)) AddItem(item);
    // Needs the finished cards: the button is for real money and is hidden when nothing here costs
    // any.
    ScreenTools::Show(RestoreButton, specialOffer.CostsMoney() || std::ranges::any_of(itemCards, &Card::CostsMoney));
    RefreshCards();
}

UiCanvas_Shop::Card UiCanvas_Shop::AddCard(const std::shared_ptr<Template>& source, const ShopItem& item) {
    auto* view = Instantiate(source, ShopItemsLayout->node)->Get<ShopItemTemplate>();
    view->Show(item);
    return {item, view};
}

void UiCanvas_Shop::AddItem(const ShopItem& item) {
    Card card = AddCard(ShopTemplate, item);
    card.view->ShowPrice(item);
    // The size before the card is added is its index, so the first one gets "0". The offer and the
    // gift aren't counted. ShopItem_Clicked turns the text back into the index.
    card.view->BuyButton->arg1 = std::to_string(itemCards.size());
    itemCards.push_back(card);
}

void UiCanvas_Shop::CreateSpecialOffer() {
    const ShopItem offer = Configs().GetOfferForPlacement(IAPPlacement::ShopOnly, true, true);
    // Then specialOffer.view stays empty, and RefreshCards passes over it.
    if (ShopItemTemplate::NewCharacterIn(offer) == CharacterType::None) return;
    specialOffer = AddCard(ShopOfferTemplate, offer);
    specialOffer.view->ShowCharacterOffer(offer);
}

void UiCanvas_Shop::OnUpdate() {
    refreshTimer -= Time::Delta();
    if (refreshTimer >= 0) return;
    refreshTimer = 1;
    // The lock goes with the refresh, so a click counts again at the latest when the buttons have
    // been brought up to date.
    clickLocked = false;
    RefreshCards();
}

void UiCanvas_Shop::RefreshCards() {
    RefreshFreeItemCard();
    if (specialOffer.view) specialOffer.view->EnableButton(Till::IsReadyFor(specialOffer.item));
    for (const Card& card : itemCards) {
        card.view->EnableButton(Till::IsReadyFor(card.item));
        // Tells the player how full his energy is before he buys more, such as "3/5".
        if (HasEnergy(card.item)) card.view->ShowNote(fmt::format("{}/{}", Data().GetEnergyAmount(), Data().MaxEnergy()));
    }
}

// A second click within the second is none.
bool UiCanvas_Shop::TakeClick() {
    if (clickLocked || isClosing()) return false;
    // The second starts anew with the click. If 0.2 of it were left, the lock would otherwise be
    // gone after 0.2 seconds.
    refreshTimer = 1;
    return clickLocked = true;
}

void UiCanvas_Shop::SpecialOffer_Clicked() {
    if (!TakeClick()) return;
    Till::Buy(specialOffer.item);
    // At once and not with the next second, so the button shows straight away that the store is
    // busy or the coins are spent.
    RefreshCards();
}

void UiCanvas_Shop::ShopItem_Clicked(const std::string& card) {
    // A text that is no number becomes -1, and as size_t that is larger than any list, so the next
    // check refuses it.
    const auto index = static_cast<size_t>(ToNumber(card).value_or(-1));
    // The index is looked at first, so that a wrong one doesn't lock the other buttons for a
    // second.
    if (index >= itemCards.size() || !TakeClick()) return;
    Till::Buy(itemCards[index].item);
    RefreshCards();
}

void UiCanvas_Shop::RestorePurchasesClicked() {
    Till::Restore();
}

// ---------------------------------------------------------------------------------------------------- the gift

const ShopItem* UiCanvas_Shop::FreeItem() {
    const std::vector<ShopItem>& items = Configs().shop.PossibleFreeItems;
    // A negative index turns into a huge one here and gives no item, as does one past the end.
    const auto index = static_cast<size_t>(Data().GetInt(IntValueKey::Shop_FreeItemIndex));
    return index < items.size() ? &items[index] : nullptr;
}

int64_t UiCanvas_Shop::SecondsUntilFreeItem() {
    // The saved value is the moment when the gift opens, not a length of time. At 0 or below it
    // can be taken.
    return int64_t{Data().GetInt(IntValueKey::Shop_FreeItemTimer)} - Main::SecondsSinceEpochNow();
}

void UiCanvas_Shop::ShowNextFreeItem() {
    if (const ShopItem* item = FreeItem(); item && freeItemCard) freeItemCard->Show(*item);
    RefreshFreeItemCard();
}

void UiCanvas_Shop::RefreshFreeItemCard() {
    if (!freeItemCard) return;
    const int64_t left = SecondsUntilFreeItem();
    // The store of videos is asked just while the player would have to wait and ads are on. Once
    // the time is up there is no video to watch.
    const bool hasAds = Settings::features().showAdsEnabled, hasVideo = left > 0 && hasAds && SdkService::Get().GetVideoFlag();
    ScreenTools::Write(freeItemCard->BuyButtonText,
                       LocalizationTexts::GetText(hasVideo ? TextId::txt_open_now : TextId::txt_claim));
    ScreenTools::Show(freeItemCard->BuyButtonItemImage, hasVideo);
    // With ads switched off the gift doesn't wait at all, and FreeItem_Clicked follows the same
    // rule. With 90 seconds left, ads on and no video ready, the button is off, its text is hidden
    // and the note counts down.
    const bool isOpen = left < 1 || !hasAds || hasVideo;
    ScreenTools::Show(freeItemCard->BuyButtonText, isOpen);
    const std::string time =
        TimeTools::returnTimeInHoursMinutesSecondsFormat_SeparatedByColons(static_cast<int>(std::max<int64_t>(left, 0)));
    freeItemCard->ShowNote(left > 0 ? LocalizationTexts::GetText(TextId::txt_opens_in, time) : "");
    freeItemCard->EnableButton(isOpen);
}

void UiCanvas_Shop::FreeItem_Clicked() {
    if (!FreeItem() || !TakeClick()) return;
    // The state is worked out again here, as the time may have run out since the card was last
    // refreshed.
    if (SecondsUntilFreeItem() > 0 && Settings::features().showAdsEnabled)
        WatchVideo();
    else
        ClaimFreeItem();
}

// It counts for the gift that he has asked for, also when the shop is closed by then.
void UiCanvas_Shop::WatchVideo() {
    if (!SdkService::Get().GetVideoFlag()) return;
    const int time = Data().GetInt(IntValueKey::Shop_FreeItemTimer);
    SdkService::Get().ShowVideo(
        "FreeShopItem",
        [time] {
            // A different time means that the timer was set anew while the video ran, so this
            // video no longer brings anything.
            if (DataHandler::instance && Data().GetInt(IntValueKey::Shop_FreeItemTimer) == time) ClaimFreeItem();
        },
        [] {});
}

void UiCanvas_Shop::ClaimFreeItem() {
    Data().TakeFreeItem();
    // The gift is taken from the data first and needs no panel. The shop is looked up afterwards,
    // as it may have closed during the video, and an open one goes on to the next gift.
    if (auto* shop = Panels().GetInstance<UiCanvas_Shop>()) shop->ShowNextFreeItem();
}

// ---------------------------------------------------------------------------------------------------- its end

void UiCanvas_Shop::OnRewardSeen(bool hasNewCharacter) {
    // A new character leads to the home screen. After any other reward the shop stays open for
    // more.
    if (hasNewCharacter) closeButton_Clicked();
}

void UiCanvas_Shop::closeButton_Clicked() {
    // A second call while the shop is closing would ask for the home screen again.
    if (isClosing()) return;
    Close(false, false);
    Panels().ShowGuiPanelAsync(PanelId::UiCanvas_Home);
}

void UiCanvas_Shop::OnClosing() {
    // Undoes what init did to the energy display, whichever way the shop is closed.
    if (UIController::instance) UIController::instance->SetEnergyVisible(true);
}

}  // namespace game
