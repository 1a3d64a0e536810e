/*
 * Drives the main object frame by frame and checks what it does with time, queued actions, the
 * back key, its state, error reports and the loading screen. RunFrames advances the game by a
 * number of frames of a given length, and the effects are read from static values, from the log or
 * from calls, a list of what was asked of the surroundings. Take returns that list and empties it,
 * so a test that cares about one step has to clear it first. Many of the values are static and
 * outlive a single call, which is why some tests set their starting value themselves.
 */
#include <gmock/gmock.h>

#include <thread>

#include "engine/graphics/ShaderValues.h"
#include "engine/ui/Canvas.h"
#include "game/app/Loading.h"
#include "game/app/services/AnalyticsService.h"
#include "tests/game/app/CoreTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class MainObject : public CoreTest {
protected:
    // A frame runs after the press and another after the release, so the game sees the two as
    // separate changes and a later press counts as a new one.
    void PressEscape() {
        Input::FeedKey(Key::Escape, true);
        RunFrames();
        Input::FeedKey(Key::Escape, false);
        RunFrames();
    }
};

// ------------------------------------------------------------------------------------------ the frame

TEST_F(MainObject, MeasuresTheFrameForAll) {
    // The fraction carried from frame to frame is static, so it must start at zero for the series
    // below to come out.
    MainBase::deltaTimeMillisRemainder = 0;
    std::vector<int> millis;
    for (int i = 0; i < 8; i++) {
        RunFrames(1, 1 / 64.0f);
        millis.push_back(MainBase::deltaTimeMillis);
    }
    // A frame of 1/64 second is 15.625 ms. The fraction is carried on: 15.625 gives 15, then 31.25
    // in sum gives 31 - 15 = 16, then 46.875 gives 46 - 31 = 15. The eight numbers add up to 125
    // ms, so no time is lost by rounding.
    EXPECT_THAT(millis, ElementsAre(15, 16, 15, 16, 16, 15, 16, 16));
    EXPECT_EQ(MainBase::deltaTime, 1 / 64.0f);

    RunFrames(1, 5);
    // A frame of five seconds counts as one, so that a long halt doesn't make the game leap.
    EXPECT_EQ(MainBase::unscaledDeltaTime, 1);

    // 300 frames lead the counter past its end at least twice. After 127 it goes on with 1 and
    // leaves out 0.
    for (int i = 0; i < 300; i++) {
        uint8_t before = MainBase::byteFrameCounter;
        RunFrames();
        EXPECT_EQ(MainBase::byteFrameCounter, before == 127 ? 1 : before + 1);
    }
}

TEST_F(MainObject, RunsTheClockOfTheShadersInACircle) {
    auto clock = [] { return ShaderValues::Global().GetFloat(GameConstants::shader_id_customTime); };
    RunFrames();
    float before = clock();
    // The clock must come back to where it was after 100 seconds, so its period has to fit into
    // them a whole number of times. The step 0.125 is exact in binary and adds no error of its
    // own.
    for (int i = 0; i < 800; i++) RunFrames(1, 0.125f);  // 100 seconds
    EXPECT_NEAR(clock(), before, 0.01f);
    EXPECT_LT(clock(), 100);
}

TEST_F(MainObject, RunsActionsOfOtherThreads) {
    std::string ran;
    std::thread([&] {
        MainBase::CallOnMainThread([&] {
            ran += "a";
            // Queued while the queue is being worked off: it still runs in the same frame, but
            // behind "b", which was waiting before it.
            MainBase::CallOnMainThread([&] { ran += "c"; });
        });
        // An action that throws is logged and must not keep the later ones from running.
        MainBase::CallOnMainThread([] { throw std::runtime_error("no luck"); });
        MainBase::CallOnMainThread([&] { ran += "b"; });
    }).join();
    // The thread has ended by now, so an empty text proves that it ran none of the actions itself.
    EXPECT_EQ(ran, "");
    RunFrames();
    EXPECT_EQ(ran, "abc");
    EXPECT_EQ(log.Count("no luck"), 1);
}

TEST_F(MainObject, BlendsIntoSlowMotionAndBack) {
    main->slowDownTime(0.3f, 10);
    RunFrames(1, 0.05f);
    // After 0.05 seconds a quarter of the way from 1 to 0.3 is done: 1 - 0.7 * 0.25 = 0.825.
    EXPECT_FLOAT_EQ(Time::Scale(), 1 - 0.7f * 0.25f);
    RunFrames(100, 0.05f);
    // Compared exactly, so the way back has to end on the very value and not just near it.
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(Time::PhysicsStep(), 0.02f);
}

// ------------------------------------------------------------------------------------------ the back key

TEST_F(MainObject, TurnsTheBackKeyIntoAnEvent) {
    PressEscape();
    EXPECT_EQ(calls.Take(), "queue Button_Back \n");

    // Somebody else has just used input: the frame's other work waits too.
    bool ran = false;
    MainBase::CallOnMainThread([&] { ran = true; });
    input.wasUsed = true;
    Input::FeedKey(Key::Escape, true);
    RunFrames();
    // The key press leaves no event in this frame.
    EXPECT_EQ(calls.Take(), "");
    EXPECT_FALSE(ran);
    // The action was put off and not dropped: it runs as soon as a frame finds the input unused.
    RunFrames();
    EXPECT_TRUE(ran);
}

TEST_F(MainObject, AnswersTheBackKeyByStateAndPanels) {
    using enum PanelId;
    // The table shows which panel wins when several are open: a popup goes before the panel under
    // it, and the pause menu before the tutorial. The same panel can be answered differently by
    // state: the age gate is closed in the main menu but leads to the quit menu during Init.
    struct {
        GameState state;
        std::set<PanelId> open;
        const char* expected;
    } cases[] = {
        {GameState::Game, {UiCanvas_GamePlay}, "open UiCanvas_PauseMenu\n"},
        {GameState::Game, {UiCanvas_GamePlay, UiCanvas_MissionTargetInfo}, "open UiCanvas_PauseMenu\n"},
        {GameState::Game, {UiCanvas_GamePlay, UiCanvas_PauseMenu}, "click UiCanvas_PauseMenu\n"},
        {GameState::Game,
         {UiCanvas_GamePlay, UiCanvas_MissionTargetInfo, UiCanvas_Tutorial, UiCanvas_PauseMenu},
         "click UiCanvas_PauseMenu\n"},
        {GameState::Game, {UiCanvas_GamePlay, UiCanvas_ContinueRun}, "click UiCanvas_ContinueRun\n"},
        {GameState::Game, {UiCanvas_GamePlay, UiCanvas_ContinueRun, UiCanvas_Popup}, "click UiCanvas_Popup\n"},
        {GameState::Game, {UiCanvas_GamePlay, UiCanvas_GameOver}, "click UiCanvas_GameOver\n"},
        {GameState::Game, {UiCanvas_MissionCompleted}, "click UiCanvas_MissionCompleted\n"},
        {GameState::Game, {UiCanvas_GamePlay, UiCanvas_OfferView}, "close UiCanvas_OfferView\n"},
        {GameState::Game, {UiCanvas_GamePlay, UiCanvas_Tutorial}, ""},
        {GameState::MainMenu, {UiCanvas_Home}, "open UiCanvas_QuitMenu at once\n"},
        {GameState::MainMenu, {UiCanvas_Home, UiCanvas_QuitMenu}, "close UiCanvas_QuitMenu\n"},
        {GameState::MainMenu, {UiCanvas_MissionRewards}, "do Button_Chests \n"},
        {GameState::MainMenu, {UiCanvas_Settings}, "do Event_OpenPanel 1\n"},
        {GameState::MainMenu, {UiCanvas_MissionJournal}, "do Button_CloseJournal \n"},
        {GameState::MainMenu, {UiCanvas_Shop}, "click UiCanvas_Shop\n"},
        {GameState::MainMenu, {UiCanvas_MissionArea}, "click UiCanvas_MissionArea\n"},
        {GameState::MainMenu, {UiCanvas_Home, UiCanvas_LoginCalendar}, "close UiCanvas_LoginCalendar\n"},
        {GameState::MainMenu, {UiCanvas_Home, UiCanvas_IntroComic}, "do Event_ComicIntroPanelClicked \n"},
        {GameState::MainMenu,
         {UiCanvas_Home, UiCanvas_AvailableChests, UiCanvas_DailyMissions},
         "close UiCanvas_AvailableChests\n"},
        {GameState::MainMenu, {UiCanvas_Home, UiCanvas_AvailableChests, UiCanvas_Popup}, "click UiCanvas_Popup\n"},
        {GameState::MainMenu,
         {UiCanvas_Home, UiCanvas_CharacterSelect, UiCanvas_StuntUpgrade},
         "click UiCanvas_CharacterSelect\n"},
        {GameState::MainMenu, {UiCanvas_Home, UiCanvas_AgeGate}, "close UiCanvas_AgeGate\n"},
        {GameState::Init, {UiCanvas_AgeGate}, "open UiCanvas_QuitMenu at once\n"},
        {GameState::Init, {UiCanvas_Home}, ""},
    };
    for (auto& [state, open, expected] : cases) {
        main->SetGameState(state);
        panels.open = open;
        // Changing the state writes calls of its own, which are thrown away here.
        calls.Take();
        main->HandleEscapeButton();
        // The input counts as used in every case, even where nothing else happens, so nobody else
        // answers the same key. The message takes the last open panel, so a case needs at least
        // one.
        EXPECT_EQ(calls.Take(), std::string(expected) + "use input\n") << NameOf(state) << " " << NameOf(*open.rbegin());
    }
    EXPECT_EQ(Time::Scale(), 0);  // the pause menu was asked for

    // Loading panels and a loading menu each block the key by themselves. They are tried one at a
    // time, and then not even the input is marked as used.
    panels.isLoading = true;
    main->HandleEscapeButton();
    panels.isLoading = false;
    main->menuIsLoading = true;
    main->HandleEscapeButton();
    EXPECT_EQ(calls.Take(), "");
}

// ------------------------------------------------------------------------------------------ state

TEST_F(MainObject, ChangesItsStateOnce) {
    EXPECT_EQ(main->GetGameState(), GameState::Init);
    // Setting the state that is already there leaves no call behind.
    main->SetGameState(GameState::Init);
    EXPECT_EQ(calls.Take(), "");
    main->SetGameState(GameState::MainMenu);
    EXPECT_EQ(calls.Take(), "ignore touches\n");
    EXPECT_EQ(log.Count("SetGameState from Init to MainMenu"), 1);
}

TEST_F(MainObject, ClosesTheWindowOfIgnoredPauses) {
    LoadingScreen& screen = AddLoadingScreen();
    screen.SetTransparentLoadingScreenVisible(true, LoadingScreenReason::SuperHeroWaitJob);
    main->ignoreApplicationPause(true, IgnorePauseReason::ShowAd);
    for (int i = 0; i < 119; i++) RunFrames(1, 3);  // a frame counts for a second at most
    EXPECT_TRUE(main->_ignoreApplicationPause);
    EXPECT_TRUE(screen.transparentLoadingScreenVisible);
    // The 119 long frames made 119 seconds; this one completes 120, where the ignoring of pauses
    // ends and takes the transparent screen with it.
    RunFrames(1, 1);
    EXPECT_FALSE(main->_ignoreApplicationPause);
    EXPECT_FALSE(screen.transparentLoadingScreenVisible);
}

TEST_F(MainObject, FreesMemoryNowAndThen) {
    RunFrames();
    auto cached = ResLoadBase::LoadBundleAssetAsync("a", ".txt", 0, 1);
    // Asks for the same asset again: the same object comes back as long as the cache holds it.
    auto isCached = [&] { return ResLoadBase::LoadBundleAssetAsync("a", ".txt", 0, 1) == cached; };
    // The time of the last clean-up is moved back instead of waiting. After 9 seconds a new
    // warning frees nothing, after 11 it does.
    main->onLowMemoryTime = Time::RealNow() - 9;
    Application::Raise(ApplicationEvent::LowMemory);
    EXPECT_TRUE(isCached());
    main->onLowMemoryTime = Time::RealNow() - 11;
    Application::Raise(ApplicationEvent::LowMemory);
    EXPECT_FALSE(isCached());
    // Both warnings are counted, also the one that freed nothing.
    EXPECT_EQ(main->onLowMemoryCount, 2);
}

TEST_F(MainObject, DescribesTheGameForErrorReports) {
    GameConstants::PlayerTransform = Node::Make("Player");
    GameConstants::PlayerTransform->SetPosition({1.9f, 2, 30.5f});
    main->currentCulture = "de_AT";
    RunFrames();
    // The description is put together by this callback, so it has to run before the text is read.
    DebugLog::InvokeCustomMetadataCallback();
    std::string text = MainBase::GetErrorReportingMetaDatasString();
    EXPECT_THAT(text, HasSubstr("loading: ad0 mL0 gs1 q0 cu-de_AT"));
    // The parts behind the point are cut off and not rounded: 1.9 becomes 1 and 30.5 becomes 30.
    EXPECT_THAT(text, HasSubstr("positions: p1,2,30 "));
    // A second value under the same name replaces the first.
    MainBase::SetErrorLogMetaData("positions", "nowhere");
    EXPECT_THAT(MainBase::GetErrorReportingMetaDatasString(), HasSubstr("positions: nowhere"));
    EXPECT_THAT(MainBase::GetStackTraceString(1), HasSubstr("testing::Test::Run\n"));
    EXPECT_THAT(MainBase::GetStackTraceString(0), Not(HasSubstr("GetStackTraceString")));
    // Comes last, as main is gone afterwards. The text must still be available then, since errors
    // can happen without a main object.
    DestroyNow(main->node);
    EXPECT_EQ(MainBase::GetErrorReportingMetaDatasString(), "main null");
}

TEST_F(MainObject, ReportsErrorsOfTheLogFromAnyThreadWhileTheirNumberLasts) {
    struct Reports final : AnalyticsService {
        Reports() { Use(this); }
        std::vector<std::string> sent;
        void ErrorMessage(int, const std::string& message, const std::string& stack,
                          const std::map<std::string, std::string>&) override {
            sent.push_back(message + " in " + stack);
        }
    } reports;
    using enum Log::Kind;
    // Leaves room for two reports. The information doesn't use up any of it, so "gone" still goes
    // out and the third error is dropped.
    DebugLog::ExceptionsToLog = 2;
    std::thread([] { LoadingBase::ForwardError(Exception, "lost", "worker"); }).join();
    // An error from another thread waits for the next frame of the main thread; the later ones,
    // raised on the main thread, are sent within the call.
    EXPECT_THAT(reports.sent, IsEmpty());
    RunFrames();
    LoadingBase::ForwardError(Information, "fine", "main");
    LoadingBase::ForwardError(Error, "gone", "main");
    LoadingBase::ForwardError(Error, "one too many", "main");
    EXPECT_THAT(reports.sent, ElementsAre("lost in worker", "gone in main"));
}

// ------------------------------------------------------------------------------------------ the loading screen

TEST_F(MainObject, FadesThePicture) {
    LoadingScreen& screen = AddLoadingScreen();
    screen.whirl = Node::Make("Whirl", screen.LoadingCanvas.Get())->Add<CanvasGroup>();
    auto alpha = [&] { return screen.darkenLerpImage->color.a; };
    screen.LerpScreenDarkenTransparentToBlack(1, false);
    EXPECT_TRUE(screen.LoadingScreenVisible());
    EXPECT_EQ(alpha(), 0);
    EXPECT_FALSE(screen.whirl->node->IsActive());
    screen.ShowWhirl(true);
    // Fading has to go on while game time stands still: two frames of 0.25 make half of the one
    // second, and the whirl follows the picture's opacity.
    Time::SetScale(0);
    RunFrames(2, 0.25f);
    EXPECT_FLOAT_EQ(alpha(), 0.5f);
    EXPECT_FLOAT_EQ(screen.whirl->opacity, 0.5f);
    // No scene may take over while the picture is still fading.
    EXPECT_FALSE(MainBase::CanActivateScene());

    // Another one goes on from there, and ends also where its own two colours are the same.
    screen.LerpScreenDarken(true, 1, {0, 0, 0, 0}, {0, 0, 0, 0});
    // Four frames of 0.25 fill the second. The target is clear, so the screen counts as invisible
    // and scenes may take over again.
    RunFrames(4, 0.25f);
    EXPECT_FALSE(screen.darkenLerpEnabled);
    EXPECT_FALSE(screen.LoadingScreenVisible());
    EXPECT_TRUE(MainBase::CanActivateScene());

    screen.LerpScreenDarkenTransparentToBlack(0, false);  // no time: at once
    // No frame has run since the call, so a length of zero must set the final colour itself.
    EXPECT_EQ(alpha(), 1);
    EXPECT_FALSE(screen.whirl->node->IsActive());
    EXPECT_TRUE(screen.LoadingScreenVisible());
    EXPECT_FALSE(screen.darkenLerpEnabled);
}

// Else he who comes back from another window sees only mist, and his clicks end there.
TEST_F(MainObject, ShowsThePauseMenuAboveTheMistOfAGateway) {
    LoadingScreen& screen = AddLoadingScreen();
    screen.whirl = Node::Make("Whirl", screen.LoadingCanvas.Get())->Add<CanvasGroup>();
    auto& mist = *screen.LoadingCanvas->Add<Canvas>();
    auto* menu = Node::Make("Menu")->Add<Canvas>();
    menu->order = 10;
    screen.LerpScreenDarkenTransparentToBlack(1, false);
    for (bool isGateway : {false, true}) {
        screen.ShowWhirl(isGateway);
        for (bool isPaused : {false, true}) {
            // Emptied in each round, or the pause menu of the round before would still be open.
            panels.open.clear();
            if (isPaused) panels.open = {PanelId::UiCanvas_PauseMenu};
            RunFrames();
            // Checked in both directions: the mist goes below the menu for a paused gateway, and
            // in the other three cases it must not.
            EXPECT_EQ(mist.order < menu->order, isGateway && isPaused);
        }
    }
}

TEST_F(MainObject, TellsWhenContentTakesLong) {
    LoadingScreen& screen = AddLoadingScreen();
    Node* note = Node::Make("Slow");
    note->SetActive(false);
    screen.errorMessageHolder = note;
    BundleAssetLoad load("a", 1);
    std::string seen;
    // Stuck loads are counted: two begin, so the first end leaves the note on and the second hides
    // it. The end at the very start must not push the count below zero, or the last stuck load
    // would just bring it back to zero and show nothing.
    for (bool isStuck : {false, true, true, false, false, true}) {
        if (isStuck)
            CoreHooks::Get().asyncLoadStuck(load);
        else
            CoreHooks::Get().stuckAsyncLoadFinished(load);
        seen += note->IsActive() ? "1" : "0";
    }
    EXPECT_EQ(seen, "011101");
}

TEST_F(MainObject, StandsStillWhileTheRunWaits) {
    LoadingScreen& screen = AddLoadingScreen();
    Settings::instance->featuresAssetBase->pauseOnLoadingScreen = true;
    screen.SetTransparentLoadingScreenVisible(true, LoadingScreenReason::SuperHeroWaitJob);
    // No frame runs in between, so time stops and starts again within the calls themselves.
    EXPECT_EQ(Time::Scale(), 0);
    screen.SetTransparentLoadingScreenVisible(false, LoadingScreenReason::None);
    EXPECT_EQ(Time::Scale(), 1);
}

}  // namespace
}  // namespace game
