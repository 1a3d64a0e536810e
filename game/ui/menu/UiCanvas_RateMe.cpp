/*
 * Tells analytics that the question was opened and how it was answered, and opens the shop page on
 * a yes.
 */
#include "game/ui/menu/UiCanvas_RateMe.h"

#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/data/DataHandler.h"

namespace game {

void UiCanvas_RateMe::show() {
    GUIPanel::show();
    AnalyticsService::Get().RatemePopup(RatePopupResult::open);
}

void UiCanvas_RateMe::RateMeNoClicked() {
    AnalyticsService::Get().RatemePopup(RatePopupResult::close);
    Close(false, false);
}

void UiCanvas_RateMe::RateMeYesClicked() {
    AnalyticsService::Get().RatemePopup(RatePopupResult::rate);
    // Stored before the shop opens, so the yes is kept even when no address is set and nothing
    // opens.
    DataHandler::instance->userData.SetFlag(FlagValueKey::RateMeYesClicked, true);
    const std::string& shop = Settings::instance->generalAssetsSettings->androidStoreUrl;
    if (!shop.empty()) Main::OpenURL(shop);
    Close(false, false);
}

}  // namespace game
