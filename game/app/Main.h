// Main: the main object of this game. It fills in what MainBase leaves open: how a run is prepared, and what the player sees
// when he comes back to the menu.
#pragma once

#include <string>
#include <vector>

#include "game/app/InGameNotifications.h"
#include "game/app/MainBase.h"
#include "game/app/PanelId.h"
#include "game/app/RunBonusCharacters.h"
#include "game/app/SessionStatisticsValues.h"
#include "game/config/ClientConfigIntValues.h"
#include "game/config/enums/GameMode.h"

namespace game {

class Main final : public MainBase, public RunBonusOffers {
public:
    static inline Ref<Main> instance;

    // ---- the clock of the game, in seconds since the epoch; tests may set it ahead
    static int SecondsSinceEpoch();     // UTC
    static int SecondsSinceEpochNow();  // local

    // Does nothing during slow motion, unless it may end that.
    static void SetTimescale(float scale, bool killSlowMotion);
    static void OpenURL(const std::string& url);

    // ---- the run
    RunSession* RuntimeStatisticsValues = nullptr;  // the statistics, with all that they are of this game
    uint32_t LevelGenerationSeed = 0;               // 0: the level draws one
    float StartingLevelGenZPos = 0;                 // where the track begins
    GameMode StartingGameMode = GameMode::Default;
    bool SideSwingStrictMode = false;
    FIELDS_OF(MainBase, SideSwingStrictMode)

    // One of the sites that the player has and the track knows, by their bits; all for 0.
    SiteId GetRandomStartingSite(int siteRestriction);

    // ---- back to the menu
    // What comes after it:
    //     MainMenu           the home screen, and over it the panel whose number is given
    //     MenuWithoutHome    only that panel, or none
    //     RestartMission     the selection of a character for the mission
    //     Game               the next run at once: a mission for "2", else a free one
    void loadMenu(const std::string& argument, game::GameState request);
    void loadMenuMissionCompleted();  // to the mission journal
    // What was asked for, until the menu has opened with it.
    game::GameState OverrideGameStateOnMenuLoaded = game::GameState::MainMenu;
    std::string OverrideGameStateOnMenuLoadedArg;
    // Who will stand in the menu, because the last mission has won him.
    CharacterType characterUnlockedInPreviousMission = CharacterType::None;
    std::vector<Ref<Node>> LoadingScreenObjects;  // came along from the menu and end with the run
    void DestroyLoadingScreenObjects();

    // ---- the session
    SessionStatisticsValues sessionStatisticsValues;
    void CreateOrClearSessionStatistics() { sessionStatisticsValues = {}; }
    ClientConfigIntValues ccIntValues;
    InGameNotifications notificationLog;
    double onLowMemoryTime = 0;  // seconds since the start, of the last one that was acted on
    int onLowMemoryCount = 0;

    void HandleEscapeButton() override;
    void AppendErrorReportState(std::string& text) override;

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    std::unique_ptr<RuntimeStatistics> CreateRuntimeStatistics() override;
    RoutineHandle BeforeLevelLoad() override;
    void AfterLevelLoad() override;
    void CleanRunValues() override;
    void OnRunValuesCleaned() override;
    void OnLoadingScreenLoaded() override;
    RoutineHandle OnMenuLoaded() override;
    void OnIgnorePauseEnded(IgnorePauseReason reason) override;

    double describeAt = 0;  // seconds since the start: what a crash report says is made anew

    void OnLowMemory();
    Routine RunStartAnimation();
    void PrepareRunStart();
    void DestroyPlayer();
    void ChooseMenuCharacter();
    PanelId OpenMenuPanel(game::GameState request, const std::string& argument);
    static Routine WaitForPanelOpen(PanelId panel);
};

}  // namespace game
