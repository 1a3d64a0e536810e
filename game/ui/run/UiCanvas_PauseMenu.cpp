/*
 * Holds the game's time at zero while the pause menu is open and lets it go once the panel is
 * destroyed. The close button leads through a countdown while a run is on, and giving up goes
 * through the event handler to the menu. When the panel serves under another id, the steps that
 * touch time, pause button and stunts are skipped.
 */
#include "game/ui/run/UiCanvas_PauseMenu.h"

#include "engine/core/Time.h"
#include "game/app/Main.h"
#include "game/app/services/LevelService.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/LevelController.h"
#include "game/ui/RunReports.h"
#include "game/ui/UIController.h"
#include "game/ui/events/EventHandler.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

void ShowPauseButton(bool visible) {
    if (UIController::instance) ScreenTools::Show(UIController::instance->PauseButton, visible);
}

bool IsRunOn() {
    return LevelController::instance && !LevelController::instance->RunEnding;
}

}  // namespace

void UiCanvas_PauseMenu::init(const PanelArgs&, const PanelLoads&) {
    if (!IsPause()) return;
    ShowPauseButton(false);
    Main::SetTimescale(0, true);
    Data().QueueSave();  // who pauses may go away
}

void UiCanvas_PauseMenu::show() {
    GUIPanel::show();
    if (SdkService::Get().GetIntersFlag()) SdkService::Get().ShowInters("Pause");
}

void UiCanvas_PauseMenu::OnUpdate() {
    // Something else may have set time going again under the open menu; this stops it, except for
    // slow motion or while the panel closes.
    if (IsPause() && Time::Scale() > 0 && !GameplayHelpers::IsSlowMotionOngoing() && !isClosing()) Main::SetTimescale(0, true);
}

// The first press hides the menu and begins the countdown; a press while it runs, or when no run
// is on, closes at once. The countdown's end calls this method too and counts on IsRunning still
// being true then, or it would begin anew.
void UiCanvas_PauseMenu::closeButton_Clicked() {
    if (isClosing()) return;
    if (Countdown->IsRunning() || !IsRunOn()) return Close(false, false);
    PauseLayout->SetActive(false);
    Countdown->Begin([this] { closeButton_Clicked(); });
}

void UiCanvas_PauseMenu::ResetPanel() {
    Countdown->Stop();
    PauseLayout->SetActive(true);
}

void UiCanvas_PauseMenu::GiveUp_Clicked() {
    EventHandler::instance->DefaultBehaviour(Vantor::Input::ID::Button_Menu, "", node);
    // Asked after the handler has run, since the end of the level is reported only if the menu is
    // really loading.
    if (Main::instance->menuIsLoading) RunReports::LevelEnd("PauseReturn");
}

void UiCanvas_PauseMenu::OnClosing() {
    Countdown->Stop();
    if (!IsPause() || !LevelController::instance || Configs().HasFlag(GeneralFlag::CanPauseDuringStunt)) return;
    const auto& runner = LevelController::instance->MainCharacterController;
    // Unless the configuration allows pausing during a stunt, a stunt area the runner was in
    // expires as the pause ends.
    if (runner && runner->BasicRunner) runner->BasicRunner->StuntAreaExpired(true, true);
}

void UiCanvas_PauseMenu::OnPanelDestroyed() {
    // While the menu loads, time and pause button are left as they are.
    if (!IsPause() || !Main::instance || Main::instance->menuIsLoading) return;
    // Another pause may still hold the run, and then time must stay at zero.
    if (!PanelService::Get().IsRunPaused()) Main::SetTimescale(1, true);
    if (Panels().isPanelActive(PanelId::UiCanvas_GamePlay) && IsRunOn()) ShowPauseButton(true);
}

}  // namespace game
