/*
 * Turns a press of the back key into at most one step that fits the open panels. Press chooses by
 * game state; the branches for run and menu go from special combinations to general lists and stop
 * at the first match. A panel is closed directly, through ClickClose or through an event, and
 * nothing is remembered between presses.
 */
#include "game/app/BackKey.h"

#include <initializer_list>

#include "game/app/Main.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/TutorialService.h"
#include "game/app/services/UiEventService.h"

namespace game {

namespace {

using enum PanelId;
using Vantor::Input::ID;

bool IsOpen(PanelId panel) {
    return PanelService::Get().isPanelActive(panel);
}

void Close(PanelId panel) {
    PanelService::Get().CloseGUIPanel(panel, false, false);
}

// The first open one of them. False when none is.
bool CloseFirst(std::initializer_list<PanelId> panels) {
    // The order of the list is the priority: with two of them open only the earlier one closes,
    // and the other waits for a later press.
    for (PanelId panel : panels)
        if (IsOpen(panel)) return Close(panel), true;
    return false;
}
bool ClickCloseOfFirst(std::initializer_list<PanelId> panels) {
    for (PanelId panel : panels)
        if (IsOpen(panel)) return PanelService::Get().ClickClose(panel), true;
    return false;
}

void ToggleQuitMenu() {
    if (IsOpen(UiCanvas_QuitMenu))
        Close(UiCanvas_QuitMenu);
    else
        PanelService::Get().ShowGUIPanel(UiCanvas_QuitMenu);
}

}  // namespace

void BackKey::Press(GameState state, Node* from) {
    if (state == GameState::Game)
        PressInRun();
    else if (state == GameState::MainMenu)
        PressInMenu(from);
    else if (IsOpen(UiCanvas_AgeGate))
        ToggleQuitMenu();
}

void BackKey::PressInRun() {
    PanelService& panels = PanelService::Get();
    const int count = panels.activePanelCount();
    // With any other number of panels the pause menu has to wait for its turn in the lists below,
    // where it comes near the end.
    if ((count == 2 || count == 3) && IsOpen(UiCanvas_PauseMenu)) return panels.ClickClose(UiCanvas_PauseMenu);
    // The run is paused only from the bare gameplay screen or with the mission target over it. Any
    // other panel leads on to the closing below.
    if (IsOpen(UiCanvas_GamePlay) && (count == 1 || (count == 2 && IsOpen(UiCanvas_MissionTargetInfo)))) {
        if (panels.IsRunPaused()) return;
        Main::SetTimescale(0, true);
        return panels.ShowGuiPanelAsync(UiCanvas_PauseMenu);
    }
    if (ClickCloseOfFirst({UiCanvas_Leaderboards, UiCanvas_FreeRunLeaderboard, UiCanvas_GameOver})) return;
    // These two depend on the exact count, so with further panels open they are passed over.
    if (count == 2 && ClickCloseOfFirst({UiCanvas_ContinueRun})) return;
    if (count == 1 && ClickCloseOfFirst({UiCanvas_MissionCompleted})) return;
    if (ClickCloseOfFirst({UiCanvas_Popup}) || CloseFirst({UiCanvas_OfferView}) || ClickCloseOfFirst({UiCanvas_PauseMenu}))
        return;
    if (TutorialService::Get().IsClosable()) CloseFirst({UiCanvas_Tutorial});
}

void BackKey::PressInMenu(Node* from) {
    UiEventService& events = UiEventService::Get();
    // Goes before the switch, so it applies however many panels are open.
    if (IsOpen(UiCanvas_MissionRewards)) return events.DefaultBehaviour(ID::Button_Chests, "", from);
    // A case without a match goes on to the general list, as do counts that have no case.
    switch (PanelService::Get().activePanelCount()) {
        case 3:
            // Both have to be open, but only the chests close; the missions stay for the next
            // press.
            if (IsOpen(UiCanvas_DailyMissions) && CloseFirst({UiCanvas_AvailableChests})) return;
            break;
        case 2:
            if (CloseFirst({UiCanvas_AvailableChests, UICanvas_SpecialOffer, UiCanvas_OfferView})) return;
            if (IsOpen(UiCanvas_IntroComic)) return events.DefaultBehaviour(ID::Event_ComicIntroPanelClicked, "", from);
            if (CloseFirst({UiCanvas_LoginCalendar, UiCanvas_DailyMissions})) return;
            break;
        case 1:
            if (IsOpen(UiCanvas_MissionJournal)) return events.DefaultBehaviour(ID::Button_CloseJournal, "", from);
            if (ClickCloseOfFirst({UiCanvas_Shop, UiCanvas_MissionArea})) return;
            if (IsOpen(UiCanvas_Settings)) return events.DefaultBehaviour(ID::Event_OpenPanel, "1", from);  // the home screen
            break;
    }
    if (ClickCloseOfFirst({UiCanvas_Popup, UiCanvas_CharacterSelect, UiCanvas_CharacterUpgrade, UiCanvas_StuntUpgrade,
                           UiCanvas_SingleRunUnlock, UiCanvas_Leaderboards, UiCanvas_FreeRunLeaderboard, UiCanvas_WheelOfFortune,
                           UiCanvas_GameOver, UiCanvas_RateMe}))
        return;
    // With nothing left to close, the key opens the quit menu, or closes it if it is already open.
    if (!CloseFirst({UiCanvas_AgeGate})) ToggleQuitMenu();
}

}  // namespace game
