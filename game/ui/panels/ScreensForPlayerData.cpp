/*
 * Passes what the player's data wants shown on to the UIController or to GUIPanels. Calls that
 * need the UIController do nothing while there is none; GUIPanels is used unchecked and must
 * exist.
 */
#include "game/ui/panels/ScreensForPlayerData.h"

#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/UIController.h"
#include "game/ui/events/RunHandlers.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/panels/ScreenTools.h"

namespace game {

void ScreensForPlayerData::ShowMessage(TextId text, const std::string& detail) {
    if (UIController::instance) UIController::instance->ShowMessage(text, detail);
}

void ScreensForPlayerData::RefreshCoins() {
    if (UIController::instance) UIController::instance->UpdateCoinsText(true);
}

void ScreensForPlayerData::RefreshEnergy() {
    if (UIController::instance) UIController::instance->UpdateEnergyText();
}

bool ScreensForPlayerData::TakeStuntUp() {
    // Reading uses the value up: whatever StuntUp holds goes back to 0, and only a 1 gives true,
    // so a second call returns false until it is set again.
    return UIController::instance && std::exchange(UIController::instance->StuntUp, 0) == 1;
}

void ScreensForPlayerData::OfferCoinVideo() {
    if (UIController::instance) UIController::instance->AddCoin();
}

void ScreensForPlayerData::ShowOutOfCoins() {
    GUIPanels::instance->ShowGUIPopupAsync(PopupType::OutOfCoins, "", "", LocalizationTexts::GetText(TextId::txt_ok), {}, true);
}

void ScreensForPlayerData::ShowOutOfEnergy(bool offerFreeRun) {
    PopupType type = offerFreeRun ? PopupType::OutOfEnergy : PopupType::OutOfEnergy_NoFreeRun;
    GUIPanels::instance->ShowGUIPopupAsync(type, "", "", "", {}, false);
}

void ScreensForPlayerData::ShowUpdateAvailable() {
    // The same flag makes UiCanvas_Popup ignore its close button and stay open after OK.
    const bool isForced = Configs().HasFlag(GeneralFlag::ForcedUpdate);
    GUIPanels::instance->ShowGUIPopupAsync(PopupType::UpdateAvailable, "", "", "", {}, isForced);
}

void ScreensForPlayerData::RefreshAll() {
    GUIPanels::instance->UpdateAllGUIPanelsData(UiUpdateKind::Everything);
    // The panels above are refreshed even without a UIController.
    if (!UIController::instance) return;
    UIController::instance->UpdateEverything();
    UIController::instance->UpdateEnergyText();
}

void ScreensForPlayerData::ShowDailyMissionCompleted(int dailyMission) {
    GUIPanels::instance->CallPanel(PanelId::UiCanvas_GamePlay, "ShowDailyMissionCompleted", std::to_string(dailyMission));
}

void ScreensForPlayerData::PauseRun() {
    if (GUIPanels::instance->isPanelActiveOrLoading(PanelId::UiCanvas_GameOver)) return;  // it is over
    // An open pause menu takes the call and is only reset; if none takes it, a new one is shown.
    if (!GUIPanels::instance->CallPanel(PanelId::UiCanvas_PauseMenu, "ResetPanel")) RunHandlers::ShowPauseMenu();
}

void ScreensForPlayerData::SetMissionAreaVisible(bool visible) {
    // Only switches the node, so the panel can be shown again later; without an instance nothing
    // happens.
    if (GUIPanelBase* area = GUIPanels::instance->GetInstance(PanelId::UiCanvas_MissionArea)) area->node->SetActive(visible);
}

}  // namespace game
