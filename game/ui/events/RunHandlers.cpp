/*
 * Takes the player from the menu into a run, into the pause and back to the menu. StartRun fills
 * the shared RunSession with the mission, the daily missions and the play mode, and then has Main
 * load the level, last of all, so that these values are set before the loading begins. LeaveRun
 * goes by the game state that Main reports. Nothing is kept here between calls: the state lies in
 * Main, DataHandler and the services.
 */
#include "game/ui/events/RunHandlers.h"

#include <algorithm>
#include <cmath>

#include "game/app/EventArguments.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/LevelService.h"
#include "game/app/services/MenuService.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/UiEventService.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/MissionsAsset.h"
#include "game/data/DataHandler.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

// Clears first, so that no mission of an earlier run stays in the session. Slots count from 0 in
// the asset's order, and the mission's index comes from the save.
void PrepareDailyMissions(RunSession& run, const DataHandler& data) {
    run.ClearDailyMissions();
    int slot = 0;
    for (const DailyMissionSlot& today : ResourceService::Get().GetDailyMissions().CurrentDailyMissions)
        run.AssignDailyMission(data.GetInt(today.MissionIndexSaveValue), slot++);
}

}  // namespace

bool RunHandlers::CanStartRun() {
    if (Main::instance->GetGameState() != GameState::MainMenu) return false;
    if (Main::instance->menuIsLoading && !MenuService::IsThere()) return true;  // the next run follows the last one
    const Node* player = GameConstants::PlayerTransform.Get();
    return player && player->IsActiveInTree();
}

void RunHandlers::StartRun(const std::string& kind) {
    if (!CanStartRun()) return;
    Main& main = *Main::instance;
    DataHandler& data = *DataHandler::instance;
    RunSession& run = *main.RuntimeStatisticsValues;
    bool isMission = ToNumber(kind) == static_cast<int>(RunKind::mission);
    run.ClearMission();
    if (isMission) {
        const int missions = static_cast<int>(ResourceService::Get().GetMissions().Missions.size());
        // The saved index is brought into range before use: with 10 missions, 12 becomes 9. With
        // none, the upper bound would be -1, below the lower one, which std::clamp doesn't allow,
        // so max lifts it to 0.
        data.SelectMission(std::clamp(data.GetSelectedMissionIndex(), 0, std::max(missions - 1, 0)));
        run.SetMission(data.GetSelectedMissionIndex());
        data.userData.AddInt(IntValueKey::CurrentMissionAttempts, 1);
    }
    PrepareDailyMissions(run, data);
    main.StartingGameMode = GameMode::Default;
    run.PlayMode = isMission ? RunKind::mission : RunKind::free_run;
    run.AddStat(StatValueKey::CountRuns, 1);
    AnalyticsService::Get().RunStartClicked(run.PlayMode);
    // Until a panel opens, or the run is there.
    UiEventService::Get().SetInputPressDelay(INFINITY);
    run.PlayerLeaderboardScoreBeforeRun = data.Leaderboard_UserScore();
    main.loadLevel();
}

void RunHandlers::LeaveRun(const std::string& argument) {
    Main& main = *Main::instance;
    if (main.GetGameState() == GameState::Game) {
        // A run that is ending already isn't given up again: this just closes the pause menu and
        // stays in the run.
        if (LevelService::Get().IsRunEnding() && GUIPanels::instance->isPanelActive(PanelId::UiCanvas_PauseMenu))
            return GUIPanels::instance->CloseGUIPanel(PanelId::UiCanvas_PauseMenu, false, false);
        LevelService::Get().GiveUp();
    }
    if (main.GetGameState() == GameState::MainMenu)
        main.DestroyLoadingScreenObjects();
    else
        main.loadMenu(argument, GameState::MainMenu);
}

void RunHandlers::ShowPauseMenu() {
    if (PanelService::Get().IsRunPaused()) return;
    Main::SetTimescale(0, true);
    GUIPanels::instance->ShowGuiPanelAsync(PanelId::UiCanvas_PauseMenu);
}

}  // namespace game
