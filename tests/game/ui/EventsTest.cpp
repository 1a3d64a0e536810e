/*
 * Checks how events travel from a press to the open screens, the player's data and a run. Offer
 * puts an event into the handler's queue, where it waits for a frame and can be dropped, while Do
 * from the base class runs it directly. The screens write what reaches them into one shared trace.
 * Screen::Take empties it, so a test first takes what opening a panel left there and then compares
 * the rest as text.
 */
#include "game/app/RunSession.h"
#include "game/app/services/LevelService.h"
#include "game/app/services/MenuService.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {
namespace {

using enum Vantor::Input::ID;
using ID = Vantor::Input::ID;
using testing::HasSubstr;

class Events : public GameUiTest {
protected:
    Events() {
        // The two others are dialogs, which stay open together. Home is a plain screen, which
        // takes the place of the one before.
        for (PanelId id : {PanelId::UiCanvas_Home, PanelId::UiCanvas_Popup, PanelId::UiCanvas_GameOver})
            AddPanel(id, id != PanelId::UiCanvas_Home);
    }
    void Offer(ID event, const std::string& argument = "") { events->EventReceivedTarget(event, argument, nullptr); }
    // What happened in the next frame.
    std::string Run() {
        // The queue is worked off inside the frame, so the trace is taken only after it.
        RunFrames();
        return Screen::Take();
    }
};

// ------------------------------------------------------------------------------------------ the queue

TEST_F(Events, RunOneByOne) {
    Open(PanelId::UiCanvas_GameOver);
    Screen::Take();
    Offer(Button_RunClicked);
    Offer(Button_RestartRunCloseClicked);
    // Offering alone runs nothing, so the trace stays empty until a frame has passed.
    EXPECT_EQ(Screen::Take(), "");
    EXPECT_EQ(Run(), "UiCanvas_GameOver.clicked ");
    EXPECT_EQ(Run(), "");  // the second one is dropped

    Offer(Button_RunClicked);
    // Blocking comes after the offer and still discards it. It holds for that frame alone: the
    // same event offered after it gets through.
    events->BlockFrameEvents();
    EXPECT_EQ(Run(), "");
    Offer(Button_RunClicked);
    EXPECT_EQ(Run(), "UiCanvas_GameOver.clicked ");

    // Directly they run as often as one likes, and block the rest of the frame.
    Offer(Button_RunClicked);
    // The queued event was offered first, yet the direct ones use up the frame and it's lost.
    for (int i = 0; i < 300; i++) Do(None);
    EXPECT_EQ(Run(), "");
}

TEST_F(Events, WaitForAMomentAfterAPanelOpened) {
    Screen& home = AddPanel(PanelId::UiCanvas_Home);
    // These fields are set on the template, so they must be there before Open makes a panel of it.
    home.disableInputsWhenOpened = true;
    configs->uiSettings.MinimumPanelDisplayTime = 0.5f;
    Open(PanelId::UiCanvas_Home);
    // With the scale at 0, the wait of 0.5 s can end only if it's counted in time that isn't
    // scaled.
    Time::SetScale(0);
    Offer(Button_Character, "1");
    // The init and show are left from Open. No click follows them, as the event fell into the
    // wait.
    EXPECT_EQ(Run(), "UiCanvas_Home.init UiCanvas_Home.show ");
    RunFrames(30);
    Offer(Button_Character, "1");
    // One click, not two: the event offered too early was dropped, not put off.
    EXPECT_EQ(Run(), "UiCanvas_Home.clicked'1' ");

    // The panel's own delay of 0 goes before the 0.5 of the settings, so nothing blocks after
    // opening.
    home.overrideInputDisableDelay = 0;
    Open(PanelId::UiCanvas_Home);
    EXPECT_EQ(events->GetInputBlockReason(), "");
    events->inputBlockers.push_back(1);
    EXPECT_EQ(events->GetInputBlockReason(), "inputBlockers");
}

TEST_F(Events, HaveTheirHandlers) {
    std::vector<int> without;
    // LAST stands behind the last event, so the loop asks for each id below it.
    for (int id = 0; id < static_cast<int>(LAST); id++)
        if (!events->HaveHandler(static_cast<ID>(id))) without.push_back(id);
    // Plain numbers: 3 to 5, 7 to 22, 58 to 64 and 67, together 27 ids without a handler. An event
    // inserted in the middle of the enum shifts them, and a new handler has to be taken out here.
    std::vector<int> expected{3, 4, 5};
    for (int id = 7; id <= 22; id++) expected.push_back(id);
    for (int id = 58; id <= 64; id++) expected.push_back(id);
    expected.push_back(67);
    EXPECT_EQ(without, expected);
    EXPECT_FALSE(events->HaveHandler(LAST));

    // Only what is an event counts as input.
    input.used = 0;
    Do(LAST);
    Do(static_cast<ID>(-1));
    EXPECT_EQ(input.used, 0);
    // No panel is open here, and the event counts as input all the same, exactly once.
    Do(ButtonClose_UICanvas);
    EXPECT_EQ(input.used, 1);
}

// ------------------------------------------------------------------------------------------ what they do

TEST_F(Events, ReachTheScreenThatIsOpen) {
    AddPanel(PanelId::UiCanvas_CharacterSelect, true);
    Open(PanelId::UiCanvas_GameOver);
    // As both are dialogs, GameOver stays open below. The click goes to the upper one alone.
    Open(PanelId::UiCanvas_CharacterSelect);
    Screen::Take();
    Do(Button_RunClicked);
    EXPECT_EQ(Screen::Take(), "UiCanvas_CharacterSelect.clicked ");

    Do(Button_Panel_CloseButton_Clicked, "4");
    // The argument is a panel's number, and 4 is GameOver. Refused are an empty text, letters, a
    // number with something behind it and numbers out of range. 260 is 256 + 4, which would be
    // GameOver again if it were cut to a byte. The single "x" below comes from the valid call.
    for (const char* wrong : {"", "x", "4x", "0", "32", "260", "-1"}) Do(Button_Panel_CloseButton_Clicked, wrong);
    EXPECT_EQ(Screen::Take(), "UiCanvas_GameOver.x ");
    Do(Button_RestartRunClicked, "2");
    // This event finds GameOver although another dialog lies on top of it.
    EXPECT_EQ(Screen::Take(), "UiCanvas_GameOver.clicked'2' ");
    EXPECT_EQ(AnalyticsService::Get().gameStartedFrom, "free_run");
}

TEST_F(Events, OpenAndClosePanels) {
    AddPanel(PanelId::UiCanvas_Settings);
    AddPanel(PanelId::UiCanvas_PauseMenu);
    AddPanel(PanelId::UiCanvas_MissionJournal);
    Do(Button_Settings);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_Settings");

    // The last one leads home.
    Node* button = Node::Make("Button", panels->GetLatestPanel()->node);
    // The panel to close is found from the button's node, so the button has to hang below the
    // panel.
    Do(Button_ClosePanel, "", button);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_Home");
    // This node belongs to no panel, so Home stays open.
    Do(Button_ClosePanel, "", main->node);
    EXPECT_EQ(panels->activePanelCount(), 1);
    panels->ShowGUIPanel(PanelId::UiCanvas_PauseMenu);
    Do(Button_ClosePanel, "", panels->GetLatestPanel()->node);
    // Unlike the settings, the pause menu doesn't lead home when it's closed.
    EXPECT_EQ(panels->activePanelCount(), 0);

    Do(Event_OpenPanel, "0");
    // A number without a panel must leave the flag alone too, not just open nothing.
    EXPECT_FALSE(UIController::BtnClick_OpenPanel);
    Do(Event_OpenPanel, "11");
    EXPECT_TRUE(panels->isPanelActiveOrLoading(PanelId::UiCanvas_MissionJournal));
    EXPECT_TRUE(UIController::BtnClick_OpenPanel);
    EXPECT_EQ(AnalyticsService::Get().gameStartedFrom, "main_menu");
    // The panel loads over several frames. It is closed by its name, not by its number as it was
    // opened.
    RunFrames(5);
    Do(Event_ClosePanel, "abc");
    EXPECT_EQ(panels->activePanelCount(), 1);
    Do(Event_ClosePanel, "UiCanvas_MissionJournal");
    EXPECT_EQ(panels->activePanelCount(), 0);
}

TEST_F(Events, SwitchSettings) {
    // No settings panel is open yet, so this shows that the switch works without a screen to tell.
    Do(Button_ToggleMusic);
    EXPECT_FALSE(player->isMusicEnabled());
    AddPanel(PanelId::UiCanvas_Settings);
    Do(Button_Settings);
    Screen::Take();
    Do(Button_ToggleMusic);
    // The event has no argument. The "1" is added by the handler, and the music is on again.
    EXPECT_EQ(Screen::Take(), "UiCanvas_Settings.clicked'1' ");
    EXPECT_TRUE(player->isMusicEnabled());
}

TEST_F(Events, BuyWhatARepairLacks) {
    configs->ResourceBaseCost = 40;
    fixes->RepairableLevels.resize(1);
    fixes->RepairableLevels[0].Costs = {{GlobalType::Resource_Planks, 5}, {GlobalType::Resource_Bolts, 1}};
    player->userData.SetInt(IntValueKey::Coins, 1000);
    // Two of the five planks are there, so three are bought at 40 each: 1000 - 120 = 880.
    player->GiveCurrency(GlobalType::Resource_Planks, 2, CurrencyGainReason::none, false);
    const std::string planks = std::to_string(static_cast<int>(GlobalType::Resource_Planks));
    Do(Button_BuyResources, planks);
    EXPECT_EQ(player->GetResourceAmount(GlobalType::Resource_Planks), 5);
    EXPECT_EQ(player->CurrentCoinAmount(), 880);
    Do(Button_BuyResources, planks);  // enough of it
    Do(Button_BuyResources, "150");
    // With one repair done, the next level would be index 1, but the list has one entry. The bolt
    // is still lacking and would cost 40, so an unchanged 880 shows that nothing was bought.
    player->userData.SetInt(IntValueKey::MissionFixesDoneCount, 1);  // no further level
    Do(Button_BuyResources, std::to_string(static_cast<int>(GlobalType::Resource_Bolts)));
    EXPECT_EQ(player->CurrentCoinAmount(), 880);
}

// ------------------------------------------------------------------------------------------ into the run and back

struct RunLevel final : LevelService {
    bool ending = false;
    int givenUp = 0;
    // From here on the game's calls to the level service reach this object, so a test makes one
    // before it sends events.
    RunLevel() { Use(this); }
    void GiveUp() override { givenUp++; }
    bool IsRunEnding() const override { return ending; }
};

TEST_F(Events, StartARun) {
    missions->Missions.resize(3);
    player->SelectMission(2);
    RunSession& run = *main->RuntimeStatisticsValues;
    auto start = [&](const std::string& kind) {
        // A start leaves the state at LoadingScreen, so each one needs the menu again.
        main->SetGameState(GameState::MainMenu);
        Do(Button_StartGame, kind);
    };
    // This start without a player counts nothing: the first case below still finds one attempt and
    // one run.
    start("2");
    EXPECT_EQ(events->inputPressDelay, 0) << "there is no player yet";
    GameConstants::PlayerTransform = Node::Make("Player");

    struct {
        const char* argument;
        RunKind kind;
        int mission, attempts;
    } cases[] = {{"2", RunKind::mission, 2, 1},
                 {"1", RunKind::free_run, -1, 1},
                 {"0", RunKind::free_run, -1, 1},
                 {"x", RunKind::free_run, -1, 1},
                 {"7", RunKind::free_run, -1, 1}};
    int runs = 0;
    for (auto& [argument, kind, mission, attempts] : cases) {
        start(argument);
        EXPECT_EQ(run.PlayMode, kind) << argument;
        EXPECT_EQ(run.MissionIndex, mission);
        EXPECT_EQ(player->GetInt(IntValueKey::CurrentMissionAttempts), attempts);
        EXPECT_EQ(run.GetStat(StatValueKey::CountRuns), ++runs);
        EXPECT_EQ(main->GetGameState(), GameState::LoadingScreen);
    }
    RunFrames(1, 100);
    EXPECT_GT(events->inputPressDelay, 0);
}

TEST_F(Events, LeaveARun) {
    RunLevel level;
    AddPanel(PanelId::UiCanvas_PauseMenu, true);
    main->SetGameState(GameState::Game);
    Do(Button_ShowPauseMenu);
    Do(Button_ShowPauseMenu);
    // Time stops with the press itself, before the panel has loaded. The second press in the same
    // frame adds no second panel.
    EXPECT_EQ(Time::Scale(), 0);
    RunFrames(6);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_PauseMenu");

    level.ending = true;
    Do(Button_Menu);
    EXPECT_EQ(panels->activePanelCount(), 0);
    // While the run is ending, the first press closes the pause menu and goes no further. The
    // second one loads the menu, and over both the run is given up once.
    EXPECT_FALSE(main->menuIsLoading);
    Do(Button_Menu);
    EXPECT_EQ(level.givenUp, 1);
    EXPECT_TRUE(main->menuIsLoading);
}

// ------------------------------------------------------------------------------------------ buttons

TEST_F(Events, ComeFromButtons) {
    Open(PanelId::UiCanvas_Home);
    Screen::Take();
    auto makeButton = [&](Vector2 place) {
        Node* node = Node::Make("Button", panels->GetLatestPanel()->node);
        node->Add<Rectangle>()->SetAnchoredPosition(place);
        node->Add<Graphic>();
        auto* listener = node->Add<InputListener>();
        listener->SetArgs("7", Button_Character);
        return listener;
    };
    InputListener* button = makeButton({0, 0});
    // Set 300 aside, so that each button can be clicked on its own.
    InputListener* other = makeButton({300, 0});
    EXPECT_TRUE(EventSystem::Click(button->node));
    EXPECT_TRUE(EventSystem::Click(other->node));  // in the same frame
    // Both clicks were taken, but the queue lets one event through in a frame.
    EXPECT_EQ(Run(), "UiCanvas_Home.clicked'7' ");
    button->SetEnabled(false);
    EXPECT_FALSE(EventSystem::Click(button->node));

    RunFrames();
    // The listener names the component it wants. A name that nobody has ends in the log, not in an
    // exception.
    other->componentName = "Nobody";
    EventSystem::Click(other->node);
    EXPECT_THAT(log.Text(), HasSubstr("asks for Nobody"));
}

}  // namespace
}  // namespace game
