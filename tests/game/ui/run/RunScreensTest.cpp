/*
 * Checks the screens around a run: the display during it, the stunt and star messages, the pause,
 * the offer to continue, the end of a run and the briefing for the next one. Each test builds just
 * the parts its screen needs, sets the run, the user data and the config, opens the panel and then
 * presses its buttons or lets frames go by. Time is fed by hand, so delays and countdowns can be
 * checked to a fraction of a second. Where cases share a panel or the user data, their order can
 * matter.
 */
#include "game/app/LoadingScreen.h"
#include "game/config/enums/TextId.h"
#include "game/track/LevelController.h"
#include "game/track/Types.h"
#include "game/ui/run/Types.h"
#include "game/ui/run/UiCanvas_ContinueRun.h"
#include "game/ui/run/UiCanvas_GameOver.h"
#include "game/ui/run/UiCanvas_GamePlay.h"
#include "game/ui/run/UiCanvas_MissionTargetReched.h"
#include "game/ui/run/UiCanvas_Missions.h"
#include "game/ui/run/UiCanvas_PauseMenu.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {
namespace {

using enum Vantor::Input::ID;

class RunScreens : public GameUiTest {
protected:
    RunScreens() {
        // A fixture is made for each test, but the types are registered once in the process. The
        // track types come too, because the level controller is added by its name below.
        static const bool isRegistered = (RegisterTrackTypes(), RegisterRunScreenTypes(), true);
        (void)isRegistered;
        Node* off = Node::Make("Level");
        // The node is switched off before the controller is added, so the tests have an instance
        // to ask without an active level.
        off->SetActive(false);
        LevelController::instance = static_cast<LevelController*>(off->Add("LevelController"));
        // The tests count energy from zero, and some rely on there being none.
        player->userData.SetInt(IntValueKey::Mission_Energy, 0);
    }
    // The time scale belongs to the whole program. A test may end with the pause menu open, and
    // would otherwise leave a stopped clock to the next one.
    ~RunScreens() override { Main::SetTimescale(1, true); }

    template <class T>
    static T* Part(const GUIPanelBase& screen, Node* parent = nullptr) {
        Node* made = Node::Make("Part", parent ? parent : screen.node);
        // Asks for a rectangle first, because T may be a component that isn't one itself. Without
        // a parent the part hangs directly under the screen.
        made->GetOrAdd<Rectangle>();
        return made->Add<T>();
    }
    static RunCountdown* AddCountdown(const GUIPanelBase& screen) {
        auto* countdown = Part<RunCountdown>(screen);
        // Starts switched off, with its number below it, so the digits are hidden along with the
        // countdown.
        countdown->node->SetActive(false);
        countdown->Number = Part<Label>(screen, countdown->node);
        return countdown;
    }
    void AddGameOver() {
        auto& made = AddScreen<UiCanvas_GameOver>(PanelId::UiCanvas_GameOver, true);
        made.FlashPanel = Part<Image>(made);
        made.FreeRunRect = Part<RunGains>(made);
        made.FreeRunRect->Friend = Part<Image>(made);
        made.FreeRunRect->CoinsGainedText = Part<Label>(made);
        made.FreeRunRect->DoubleCoinsButton = Part<InputListener>(made);
        made.FreeRunRect_DoubleEnergyButton = Part<InputListener>(made);
        made.FreeRunRect_EnergyGainedText = Part<Label>(made);
        ResLoad::instance->characterInfoAsset = std::make_shared<CharacterInfoAsset>();
        // One entry per character type, so that whichever type is looked up has its place in the
        // list.
        ResLoad::instance->characterInfoAsset->Characters.resize(static_cast<size_t>(CharacterType::COUNT));
    }
    RunSession& Run() { return *main->RuntimeStatisticsValues; }
};

TEST_F(RunScreens, CountTheWayToTheNextEnergy) {
    // The second target is 0, which is no usable distance; 10000 is expected in its place.
    configs->FreeRunDistanceTargets = {500, 0};
    auto& made = AddScreen<UiCanvas_GamePlay>(PanelId::UiCanvas_GamePlay, true);
    made.FreeRunTargetHolder_Energy = Part<WayBar>(made);
    made.FreeRunTargetHolder_Energy->Fill = Part<Image>(made);
    made.EnergyMaxedText = Part<Label>(made);
    made.FreeRunTargetsReachedText = Part<Label>(made);
    Run().PlayMode = RunKind::free_run;
    // Opening the display has to forget this count. If it were kept, the first target wouldn't be
    // 500 again.
    Run().FreeRunDistanceTargetsCompleted = 3;  // in the run before

    auto* hud = static_cast<UiCanvas_GamePlay*>(panels->ShowGUIPanel(PanelId::UiCanvas_GamePlay));
    EXPECT_EQ(hud->FreeRunCheckpointDistance(), 500);
    hud->UpdateFreeRunTarget(200);
    EXPECT_EQ(hud->FreeRunCheckpointDistance(), 300);
    // 200 of 500 is 0.4 of the bar.
    EXPECT_FLOAT_EQ(hud->FreeRunTargetHolder_Energy->Fill->fillAmount, 0.4f);

    // He gets there, and runs a little further before he takes it. A distance that makes no sense is a long one.
    hud->UpdateFreeRunTarget(510);
    // From here on the distance is held until the checkpoint is reached: the 530 that follows
    // doesn't count. The next target lies at 500 + 10000, and 9990 are left from the 510 at which
    // the checkpoint was spawned.
    hud->FreeRunCheckpointSpawned();
    hud->UpdateFreeRunTarget(530);
    hud->FreeRunCheckpointReached();
    EXPECT_EQ(player->GetEnergyAmount(), 1);
    EXPECT_EQ(hud->FreeRunTargetsReachedText->text, "x1");
    EXPECT_EQ(hud->FreeRunCheckpointDistance(), 500 + 10000 - 510);

    // With energy at its maximum another checkpoint would bring nothing, so the next one is moved
    // out of reach: more than a billion is left.
    player->userData.SetInt(IntValueKey::Mission_Energy, player->MaxEnergy());
    hud->FreeRunCheckpointReached();
    EXPECT_TRUE(hud->EnergyMaxedText->node->IsActive());
    EXPECT_FALSE(hud->FreeRunTargetsReachedText->node->IsActive()) << "both are written in one place";
    EXPECT_GT(hud->FreeRunCheckpointDistance(), 1'000'000'000);

    // Energy is emptied first, so that the far distance now comes from the flag and not from a
    // full store.
    player->userData.SetInt(IntValueKey::Mission_Energy, 0);
    configs->BooleanFlags.Set(GeneralFlag::MissionEnergyDisabled);
    hud = static_cast<UiCanvas_GamePlay*>(panels->ShowGUIPanel(PanelId::UiCanvas_GamePlay));
    EXPECT_GT(hud->FreeRunCheckpointDistance(), 1'000'000'000) << "nobody needs any";
}

TEST_F(RunScreens, ScoreStuntsByTheirTiming) {
    // Each threshold holds from its value to that of the next, the last one up to 1, and the
    // multiplier goes evenly from start to end in between. 0.2 is half way from 0 to 0.4, which
    // gives 0.75; 0.6 is half way from 0.4 to 0.8, which gives 1.5. Timings outside 0 to 1 get the
    // value of the nearer end.
    auto* meter = Node::Make("Meter")->Add<StuntMeter>();
    meter->stuntThresholds = {{.value = 0, .scoreMultStart = 0.5f, .scoreMultEnd = 1},
                              {.value = 0.4f, .scoreMultStart = 1, .scoreMultEnd = 2},
                              {.value = 0.8f, .scoreMultStart = 2, .scoreMultEnd = 3}};
    for (auto [timing, times] : {std::pair(-1.0f, 0.5f), {0.0f, 0.5f}, {0.2f, 0.75f}, {0.6f, 1.5f}, {1.0f, 3.0f}, {2.0f, 3.0f}})
        EXPECT_NEAR(meter->MultiplierOf(timing), times, 1e-5) << timing;
}

TEST_F(RunScreens, CountThePointsOfAStuntUp) {
    configs->gameplayUiSettings.delayBeforeStuntScoreAppear = 0.2f;
    configs->gameplayUiSettings.stuntScoreScrollDuration = 1;
    // Six settings of two seconds, so the message stays that long whichever of these entries its
    // type uses.
    configs->gameplayUiSettings.queueSettings.assign(6, {.displayTime = 2});
    auto& made = AddScreen<UiCanvas_GamePlay>(PanelId::UiCanvas_GamePlay, true);
    made.Rewards = Part<RewardQueue>(made);
    auto* points = Part<StuntView>(made);
    points->node->SetActive(false);
    points->All = points->node->Add<CanvasGroup>();
    points->stuntNameText = Part<Label>(made, points->node);
    points->stuntScoreText = Part<Label>(made, points->node);
    made.Rewards->stuntView = points;
    made.Flights = Part<HudFlights>(made);
    made.Stunts = Part<StuntMeter>(made);
    made.Stunts->stuntSlider = made.Stunts->stuntSliderHandle = made.Stunts->Get<Rectangle>();
    made.Stunts->stuntThresholds.resize(1);
    auto* hud = static_cast<UiCanvas_GamePlay*>(panels->ShowGUIPanel(PanelId::UiCanvas_GamePlay));
    // Gives the text of the view found below the display, and an empty one when none is found.
    const auto shown = [hud] {
        auto* view = hud->node->GetBelow<StuntView>();
        return view ? view->stuntScoreText->text : "";
    };

    // One without a jump is only told of where that is wanted, and once.
    hud->StuntStarted(2, StuntType::None);
    EXPECT_EQ(shown(), "");
    configs->BooleanFlags = GeneralFlag::ShowStuntFailScore;
    hud->StuntStarted(2, StuntType::None);
    hud->StuntStarted(-1, StuntType::None);
    EXPECT_EQ(shown(), "0");
    // 2.2 seconds are enough for one message of two seconds. Had the second call put another into
    // the queue, it would still be showing.
    RunFrames(22, 0.1f);
    EXPECT_EQ(shown(), "");

    // Half of what it can bring takes half the time.
    hud->Rewards->ShowRewardQueueItem({.itemType = RewardQueueItemType::StuntPoints, .score = 333, .maxScore = 666});
    // Digits not reached yet are written in a fully transparent colour, so the number keeps its
    // width while it grows.
    EXPECT_EQ(shown(), "<color=#FFFFFF00>333</color>");
    // 0.225 seconds are 0.025 past the delay of 0.2. The count takes 333 / 666 of a second, so
    // that is a twentieth of the way: 16.65, shown as 17. Another half second brings it to the
    // end.
    RunFrames(9, 0.025f);
    EXPECT_EQ(shown(), "<color=#FFFFFF00>0</color>17");
    RunFrames(20, 0.025f);
    EXPECT_EQ(shown(), "333");
}

TEST_F(RunScreens, LetThingsFlyAsTheirClipsTell) {
    auto clip = std::make_shared<AnimationClip>();
    // Each key is a time followed by x, y and z. For a flight, x is the part of the way done and y
    // the distance to its left, measured in lengths of the way.
    clip->tracks = {{.value = "position", .between = Between::Linear, .keys = {{0, 0, 0, 0}, {1, 1, 0.2f, 0}}}};
    clip->OnRead();
    auto* flights = Node::Make("Flights")->Add<HudFlights>();
    flights->FlightAnimationCurves = {clip};
    Node* counter = Node::Make("Counter");
    counter->SetPosition({30, 40, 0});
    // Held by a Ref, because the flight destroys the node at its end and the test asks afterwards
    // whether it is still there.
    const Ref<Node> thing = Node::Make("Thing");

    // One second goes into moving to the offset, and the clip starts after that. From (0, 10) to
    // (30, 40) the middle is (15, 25), and a tenth of the length to the left adds (-3, 3), which
    // makes (12, 28).
    flights->Start(thing.Get(), counter,
                   {.viewportPosition = false, .startPositionOffset = {0, 10, 0}, .startPositionOffsetDuration = 1});
    RunFrames(10, 0.1f);
    EXPECT_LT(glm::distance(thing->Position(), Vector3(0, 10, 0)), 0.01f);
    RunFrames(5, 0.1f);
    EXPECT_LT(glm::distance(thing->Position(), Vector3(12, 28, 0)), 0.01f) << "half the way, and a tenth of it to the left";
    RunFrames(6, 0.1f);
    EXPECT_FALSE(thing);

    Node* points = Node::Make("Points");
    // Without the dummy the clip moves the node itself, so it ends at the clip's own last
    // position, (1, 0.2), and not at the counter. It also has to outlive the flight.
    flights->Start(points, counter, {.viewportPosition = false, .useDummyObject = false, .destroyAtEnd = false});
    RunFrames(11, 0.1f);
    EXPECT_LT(glm::distance(points->Position(), Vector3(1, 0.2f, 0)), 0.01f);
}

TEST_F(RunScreens, TellOfTheLastStarWhileTheOneBeforeIsShown) {
    configs->gameplayUiSettings.queueSettings.assign(6, {.displayTime = 2});
    missions->Missions.resize(1);
    missions->Missions[0].completion = 2;
    Run().MissionIndex = 0;
    auto& made = AddScreen<UiCanvas_GamePlay>(PanelId::UiCanvas_GamePlay, true);
    made.Rewards = Part<RewardQueue>(made);
    made.Stars = Part<MissionStars>(made);
    made.MissionCollectBarHolder = Node::Make("Count", made.node);
    made.MissionCollectBarHolder->SetActive(false);
    auto& star = AddScreen<UiCanvas_MissionTargetReched>(PanelId::UiCanvas_MissionTargetReched, true);
    star.Stars = Part<MissionStars>(star);
    star.LevelUp = Node::Make("Next", star.node);
    star.YouWin = Node::Make("Won", star.node);
    star.YouWin->SetActive(false);

    auto* hud = static_cast<UiCanvas_GamePlay*>(panels->ShowGUIPanel(PanelId::UiCanvas_GamePlay));
    hud->ShowStar(false, {});
    RunFrames(6);
    auto* shown = panels->GetInstance<UiCanvas_MissionTargetReched>();
    ASSERT_TRUE(shown);
    EXPECT_TRUE(shown->LevelUp->IsActive());
    // The panel for the star before is still open. It has to change over at once, with no frame in
    // between, or the last star would go untold.
    hud->ShowStar(true, {});
    EXPECT_FALSE(shown->LevelUp->IsActive());
    EXPECT_TRUE(shown->YouWin->IsActive());
}

TEST_F(RunScreens, PauseUntilTheCountdownIsOver) {
    auto& made = AddScreen<UiCanvas_PauseMenu>(PanelId::UiCanvas_PauseMenu, true);
    made.PauseLayout = Node::Make("Pause", made.node);
    made.Countdown = AddCountdown(made);
    // The pause sets the time scale to 0, and a countdown in scaled time would stand still with
    // it.
    made.Countdown->unscaledTime = true;
    const auto open = [&] {
        RunFrames();
        return static_cast<UiCanvas_PauseMenu*>(panels->ShowGUIPanel(PanelId::UiCanvas_PauseMenu));
    };

    auto* pause = open();
    EXPECT_EQ(Time::Scale(), 0);
    Main::SetTimescale(1, true);
    RunFrames();
    EXPECT_EQ(Time::Scale(), 0) << "somebody else has let the time go on";
    pause->closeButton_Clicked();
    EXPECT_FALSE(pause->PauseLayout->IsActive());
    // Resetting in the middle of the countdown brings the menu back, and the next press starts the
    // count anew.
    pause->ResetPanel();
    EXPECT_TRUE(pause->PauseLayout->IsActive());
    pause->closeButton_Clicked();
    // The countdown takes three seconds. The panel must still be open at each step up to about
    // 2.9, and be gone after 0.2 more.
    for (float seconds = 0; seconds < 2.9f; seconds += 0.1f) {
        EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_PauseMenu));
        Time::Advance(0.1f);
        Frame::Run();
    }
    Time::Advance(0.2f);
    Frame::Run();
    Frame::Run();
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_PauseMenu));
    EXPECT_EQ(Time::Scale(), 1);

    // Who can't wait presses again.
    pause = open();
    pause->closeButton_Clicked();
    // A second press during the countdown skips the rest of it.
    pause->closeButton_Clicked();
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_PauseMenu));

    // Who leaves the program comes back to a run that stands still, but not if it is over.
    for (PanelId left : {PanelId::UiCanvas_GameOver, PanelId::UiCanvas_GamePlay}) {
        AddPanel(left);
        panels->ShowGUIPanel(left);
        PlayerScreens::Get().PauseRun();
        RunFrames(5);
        EXPECT_EQ(panels->isPanelActive(PanelId::UiCanvas_PauseMenu), left == PanelId::UiCanvas_GamePlay);
    }
}

TEST_F(RunScreens, AskMoreForEachFurtherContinue) {
    auto& made = AddScreen<UiCanvas_ContinueRun>(PanelId::UiCanvas_ContinueRun, true);
    made.TimerFillImage = Part<Image>(made);
    made.ContinueWithCoinsButtonText = Part<Label>(made);
    made.ContinueRunWithCoinsButtonImage = Node::Make("Coin", made.node);
    made.Countdown = AddCountdown(made);
    LocalizationTexts::Create("key\tEnglish\nname\tEnglish");
    struct Case {
        std::vector<int> costs;
        int used;
        const char* price;  // none: it is free
    };
    // The number of continues already used picks the price, and beyond the end of the list the
    // last one stays: 7 used still costs 200. An empty list, a price of 0 and one below zero all
    // make it free, which shows in the missing coin.
    for (const Case& each : {Case{{}, 3, nullptr},
                             {{0, 100, 200}, 0, nullptr},
                             {{0, 100, 200}, 1, "100"},
                             {{0, 100, 200}, 7, "200"},
                             {{-50}, 0, nullptr}}) {
        configs->ContinueRunCostsWithoutAds = each.costs;
        Run().SetStat(StatValueKey::KeepRunningUsed, each.used);
        auto* offer = static_cast<UiCanvas_ContinueRun*>(panels->ShowGUIPanel(PanelId::UiCanvas_ContinueRun));
        EXPECT_EQ(offer->ContinueRunWithCoinsButtonImage->IsActive(), each.price != nullptr);
        if (each.price) EXPECT_EQ(offer->ContinueWithCoinsButtonText->text, each.price);
        // Closed after each case, so that the next opening works out its price afresh.
        offer->Close(true, false);
    }

    player->userData.SetInt(IntValueKey::Coins, 150);
    configs->ContinueRunCostsWithoutAds = {100};
    auto* offer = static_cast<UiCanvas_ContinueRun*>(panels->ShowGUIPanel(PanelId::UiCanvas_ContinueRun));
    // Accepting starts the countdown, and the price of 100 isn't taken by the click itself.
    offer->SaveMeClicked("1");
    EXPECT_TRUE(offer->Countdown->IsRunning());
    EXPECT_EQ(player->CurrentCoinAmount(), 150) << "he hasn't run on yet";
}

TEST_F(RunScreens, WaitForWhoIsAtAnotherWindow) {
    auto& made = AddScreen<UiCanvas_ContinueRun>(PanelId::UiCanvas_ContinueRun, true);
    made.TimerFillImage = Part<Image>(made);
    made.Countdown = AddCountdown(made);
    auto* offer = static_cast<UiCanvas_ContinueRun*>(panels->ShowGUIPanel(PanelId::UiCanvas_ContinueRun));
    // Ten seconds without focus, during which frames go on. Neither the offer's timer nor the
    // countdown may use them up.
    auto stayAway = [] {
        Application::Raise(ApplicationEvent::FocusLost);
        RunFrames(100, 0.1f);
        Application::Raise(ApplicationEvent::FocusGained);
    };
    stayAway();
    ASSERT_TRUE(panels->isPanelActive(PanelId::UiCanvas_ContinueRun));
    EXPECT_EQ(offer->TimerFillImage->fillAmount, 1);
    RunFrames(10, 0.1f);
    // One second with focus has to move the timer, which shows that it was held before and not
    // broken off.
    EXPECT_LT(offer->TimerFillImage->fillAmount, 1);

    offer->SaveMeClicked("1");
    stayAway();
    EXPECT_TRUE(offer->Countdown->IsRunning());

    // Nor does a run begin without him.
    AddScreen<UiCanvas_GamePlay>(PanelId::UiCanvas_GamePlay);
    AddPanel(PanelId::UiCanvas_PauseMenu, true);
    Application::Raise(ApplicationEvent::FocusLost);
    // The display opens while the focus is away, so there is no change of focus during the run to
    // react to. The pause has to come from the state at opening.
    Open(PanelId::UiCanvas_GamePlay);
    Application::Raise(ApplicationEvent::FocusGained);
    RunFrames(6);
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_PauseMenu));
}

TEST_F(RunScreens, WarnWhoWouldLoseHisBonus) {
    auto& made = AddScreen<UiCanvas_ContinueRun>(PanelId::UiCanvas_ContinueRun, true);
    made.TimerFillImage = Part<Image>(made);
    made.Countdown = AddCountdown(made);
    AddPanel(PanelId::UiCanvas_Popup, true);
    ResLoad::instance->characterInfoAsset = std::make_shared<CharacterInfoAsset>();
    ResLoad::instance->characterInfoAsset->Characters.resize(static_cast<size_t>(CharacterType::COUNT));
    // A bonus is at stake here, so closing the offer first has to ask in a popup.
    Run().CurrentRunBonus = {RunBonusType::Coins, 2};
    auto* offer = static_cast<UiCanvas_ContinueRun*>(panels->ShowGUIPanel(PanelId::UiCanvas_ContinueRun));
    offer->CloseClicked();
    offer->CloseClicked();  // before he can have read it
    // Loading is driven by hand, so the popup can come up within the few frames that follow.
    ResLoadBase::mainmenuRes->StartLoads();
    ResLoadBase::mainmenuRes->CompleteLoads();
    RunFrames(6);
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_Popup));
    panels->CloseGUIPanel(PanelId::UiCanvas_Popup, true, false);
    // Ten seconds pass after the popup is closed, and the offer must neither run out nor have been
    // given up by the second click.
    RunFrames(100, 0.1f);
    ASSERT_TRUE(panels->isPanelActive(PanelId::UiCanvas_ContinueRun)) << "he has gone back to it, and has time";
    offer->SaveMeClicked("1");
    EXPECT_TRUE(offer->Countdown->IsRunning());
}

TEST_F(RunScreens, LeadFromAFreeRunToTheNextMission) {
    missions->Missions.resize(3);
    // Missions count from zero, so with two completed the next one has index 2.
    player->userData.SetInt(IntValueKey::MissionsCompletedCount, 2);
    AddGameOver();
    Run().PlayMode = RunKind::free_run;
    auto* end = static_cast<UiCanvas_GameOver*>(panels->ShowGUIPanel(PanelId::UiCanvas_GameOver));
    // The click without energy comes first, because the sign that the menu is loading isn't taken
    // back within the test.
    end->RunClicked();
    EXPECT_EQ(player->GetSelectedMissionIndex(), 0) << "there is no energy for it";
    EXPECT_FALSE(main->menuIsLoading);
    player->userData.SetInt(IntValueKey::Mission_Energy, 1);
    end->RunClicked();
    EXPECT_EQ(player->GetSelectedMissionIndex(), 2);
    EXPECT_TRUE(main->menuIsLoading);
}

TEST_F(RunScreens, TellWhatTheNextMissionAsksFor) {
    missions->Missions.resize(2);
    missions->Missions[1].MissionGoal = MissionGoal::Run_Distance;
    ResLoad::instance->missionsInfoAsset = std::make_shared<MissionsInfoAsset>();
    // The entry for the mission names a type but no text, so the briefing has to fall back on its
    // own words.
    ResLoad::instance->missionsInfoAsset->infos = {{}, {.MissionType = MissionType::Run}};
    player->SelectMission(1);
    main->SetGameState(GameState::MissionArea);
    auto* briefing = Node::Make("Briefing")->Add<UiCanvas_Missions>();
    briefing->DescriptionText = Part<Label>(*briefing);
    briefing->init({}, {});
    // Opening the briefing takes the selected mission over into the run.
    EXPECT_EQ(Run().MissionIndex, 1);
    EXPECT_EQ(briefing->DescriptionText->text, "Missing description");
    for (bool hasEnergy : {false, true}) {
        // The flag is stored as 0 or 1 energy. The round without comes first, as loading once
        // begun would hide a refusal.
        player->userData.SetInt(IntValueKey::Mission_Energy, hasEnergy);
        briefing->StartMissionClicked();
        EXPECT_EQ(main->menuIsLoading, hasEnergy);
    }
    EXPECT_EQ(main->OverrideGameStateOnMenuLoaded, GameState::Game);
}

// After an advertisement the player gets where he wanted. Without energy he stays where he is, and sees it again.
TEST_F(RunScreens, LeadOnFromAnAdvertisement) {
    auto* darkness = Node::Make("LoadingScreen")->Add<LoadingScreenBase>();
    darkness->LoadingCanvas = Node::Make("Canvas");
    darkness->darkenLerpImage = Node::Make("Darkness", darkness->LoadingCanvas.Get())->Add<Image>();
    AddGameOver();
    Run().PlayMode = RunKind::free_run;
    auto* end = static_cast<UiCanvas_GameOver*>(panels->ShowGUIPanel(PanelId::UiCanvas_GameOver));
    // The screen is dark when the advertisement closes. Whoever isn't led on must get the light
    // back, or he would sit before a black screen.
    darkness->ShowScreenDarkenImmediate(true);
    end->ForcedAdClosed(AdPlacement::forcedAd_restartMission_interstitial);
    EXPECT_FALSE(main->menuIsLoading);
    EXPECT_FALSE(darkness->LoadingScreenVisible());
    // Leaving the end of the run costs no energy, so here the menu loads even with none.
    end->ForcedAdClosed(AdPlacement::forcedAd_closeGameOver);
    EXPECT_TRUE(main->menuIsLoading);
}

TEST_F(RunScreens, DoubleTheCoinsOfARunOnce) {
    Videos videos;
    configs->gameEndAdMultiplier = 2;
    AddGameOver();
    Run().PlayMode = RunKind::free_run;
    Run().SetStat(StatValueKey::CoinsCollected, 40);
    // The bonus makes 80 of the 40 collected, and the extra 40 are paid when the screen opens. The
    // video doubles the 80, so another 80 come on top: 40 + 80 = 120.
    Run().CurrentRunBonus = {RunBonusType::Coins, 2};

    auto* end = static_cast<UiCanvas_GameOver*>(panels->ShowGUIPanel(PanelId::UiCanvas_GameOver));
    EXPECT_EQ(player->CurrentCoinAmount(), 40) << "the bonus of the run";
    end->DoubleCoinsWithAd_Clicked();
    videos.watched();
    EXPECT_EQ(player->CurrentCoinAmount(), 120);
    EXPECT_EQ(end->FreeRunRect->CoinsGainedText->text, "+80");
    // Emptied so that a second request would show: if the click asked for a video again, the
    // callback would be set.
    videos.watched = nullptr;
    end->DoubleCoinsWithAd_Clicked();
    EXPECT_FALSE(videos.watched);
}

TEST_F(RunScreens, DoubleTheEnergyOfARunAsFarAsThereIsRoom) {
    AddGameOver();
    Run().PlayMode = RunKind::free_run;
    Run().SetStat(StatValueKey::CountEnergyCollected, 2);
    // Five is the most he can hold. With 4 there is room for one of the two collected, so the text
    // goes from 2 to 3. With 5 the button is hidden, and a click that comes through all the same
    // changes nothing.
    for (int energy : {4, 5}) {
        player->userData.SetInt(IntValueKey::Mission_Energy, energy);
        auto* end = static_cast<UiCanvas_GameOver*>(panels->ShowGUIPanel(PanelId::UiCanvas_GameOver));
        EXPECT_EQ(end->FreeRunRect_DoubleEnergyButton->node->IsActive(), energy < 5);
        end->DoubleEnergyWithAd_Clicked();
        EXPECT_EQ(player->GetEnergyAmount(), 5);
        EXPECT_EQ(end->FreeRunRect_EnergyGainedText->text, energy < 5 ? "+3" : "+2");
    }
}

}  // namespace
}  // namespace game
