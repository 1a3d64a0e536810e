/*
 * Passes requests about panels on to the GUIPanels it refers to, and two about currency and extra
 * text to the UIController. It keeps no panel state of its own; where it adds something, it is the
 * arguments of a screen or the choice of how a panel gets closed.
 */
#include "game/ui/panels/PanelsForCore.h"

#include "game/ui/UIController.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

int PanelsForCore::activePanelCount() const {
    return panels.activePanelCount();
}

bool PanelsForCore::isPanelActive(PanelId panel) const {
    return panels.isPanelActive(panel);
}

bool PanelsForCore::isPanelActiveOrLoading(PanelId panel) const {
    return panels.isPanelActiveOrLoading(panel);
}

bool PanelsForCore::IsLoadingPanels() const {
    return panels.loadingPanelsCount() > 0;
}

std::string PanelsForCore::ActivePanelsDebug() const {
    return panels.ActivePanelsDebug();
}

void PanelsForCore::ShowGuiPanelAsync(PanelId panel) {
    panels.ShowGuiPanelAsync(panel);
}

void PanelsForCore::ShowGUIPanel(PanelId panel) {
    panels.ShowGUIPanel(panel);
}

// With None the home screen gets no arguments at all, so its PanelArgs are empty instead of
// holding a None at index 0.
void PanelsForCore::ShowHomeAsync(PanelId over) {
    panels.ShowGuiPanelAsync(PanelId::UiCanvas_Home, over == PanelId::None ? PanelArgs() : PanelArgs(over));
}

// The order counts, because the arguments are read by index: the home panel at 0, the mission at
// 1, false at 2.
void PanelsForCore::ShowCharacterSelectAsync(MissionType mission) {
    panels.ShowGuiPanelAsync(PanelId::UiCanvas_CharacterSelect, PanelArgs(PanelId::UiCanvas_Home, mission, false));
}

void PanelsForCore::CloseGUIPanel(PanelId panel, bool immediate, bool destroyBackground) {
    panels.CloseGUIPanel(panel, immediate, destroyBackground);
}

void PanelsForCore::CloseAllGUIPanels(PanelId newPanel, bool immediate) {
    panels.CloseAllGUIPanels(newPanel, immediate);
}

void PanelsForCore::DestroyBackground() {
    panels.DestroyBackground();
}

void PanelsForCore::ClickClose(PanelId panel) {
    using enum PanelId;
    // These panels are closed through a named operation of their own. If the panel isn't open,
    // CallPanel does nothing, and the general close below isn't tried either.
    constexpr std::pair<PanelId, const char*> ownWays[] = {
        {UiCanvas_GameOver, "CloseClicked"},
        {UiCanvas_ContinueRun, "CloseClicked"},
        {UiCanvas_MissionCompleted, "ButtonMissionCompleted"},
        {UiCanvas_Popup, "ClosePopupClicked"},
        {UiCanvas_CharacterSelect, "CloseButtonClicked"},
        {UiCanvas_RateMe, "RateMeNoClicked"},
    };
    for (auto [screen, operation] : ownWays)
        if (screen == panel) return void(panels.CallPanel(panel, operation));
    if (GUIPanelBase* open = panels.GetInstance(panel)) open->closeButton_Clicked();
}

void PanelsForCore::SetGraphicsRaycaster(bool on) {
    panels.SetGraphicsRaycaster(on, PanelId::None, false);
}

void PanelsForCore::EnableCharacterButtons(bool on) {
    // CallPanel carries its argument as text, hence "1" and "0". Without an open home screen
    // nothing happens, and the setting isn't kept for later.
    panels.CallPanel(PanelId::UiCanvas_Home, "EnableCharacterButtons", on ? "1" : "0");
}

void PanelsForCore::ResetCurrencyView() {
    if (UIController::instance) UIController::instance->ResetCurrencyView();
}

void PanelsForCore::SetExtraText(const std::string& text) {
    if (UIController::instance) UIController::instance->SetExtraText(text);
}

}  // namespace game
