/*
 * Presses the buttons of the debug window by their texts and checks that the game survives it.
 * TryTheWindow does so during a run and in the menu, visits the stage of models and leaves a known
 * number of coins, which PlayOn must find in a process of its own. FinishMissions uses the window
 * to win missions of several kinds. Gui holds the buttons that are drawn at the moment, so the
 * window has to be shown and a little time has to pass around each press.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/core/Time.h"
#include "engine/platform/Application.h"
#include "engine/scene/World.h"
#include "engine/ui/Gui.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/data/DataHandler.h"
#include "game/debug/DebugWindow.h"
#include "game/debug/preview/ModelPreviewSceneController.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/Player.h"

// The debug window over the whole game.
namespace game {
namespace {

// Presses each button of each entry, one after the other. What ends the game, stalls it or leads away is left out.
void PressEverything() {
    // Each entry starts with these as if they had been pressed already, so they are never chosen.
    const std::set<std::string> apart = {"X",
                                         "_",
                                         "+",
                                         "-",
                                         "Model preview scene",
                                         "1s in 1s",
                                         "1s now",
                                         "50x 0.1s spikes",
                                         "+100M",
                                         "Clear save data",
                                         "0",
                                         "5",
                                         ">>",
                                         "Pause",
                                         "active"};
    DebugWindow& window = *DebugWindow::instance;
    window.Minimized = true;
    // A minimized window shows only the entries marked for it. With one marked at a time, the
    // buttons found belong to that entry.
    for (const auto& entry : window.Entries()) entry->ShowWhileMinimized = false;
    for (const auto& entry : window.Entries()) {
        entry->ShowWhileMinimized = true;
        for (std::set<std::string> pressed = apart;;) {
            // Set in each round, as the last press may have hidden the window.
            window.showGUI = true;
            Player::Wait(0.02);
            const auto next =
                std::ranges::find_if(Gui::Buttons(), [&](const std::string& text) { return !pressed.contains(text); });
            // A text that changes counts as a new button, and a counter would go on forever. With
            // 15 texts left out, it stops when the set holds more than 55, after 41 presses.
            if (next == Gui::Buttons().end() || pressed.size() > apart.size() + 40) break;
            pressed.insert(*next);
            Gui::Click(*next);
            Player::Wait(0.02);
        }
        entry->ShowWhileMinimized = entry->Expanded = false;
    }
    window.Minimized = false;
    window.showGUI = false;
    // A button may have changed the speed, and what follows needs the usual one.
    Time::SetScale(1);
}

// Copies of one thing, which are put together.
void TryWhatItCarries() {
    // Looks for the node each time, as it may have gone; then there are no copies.
    auto copies = [] {
        const Node* test = World::Find("perf test");
        return test ? test->ChildCount() : 0;
    };
    for (const char* button : {"Test", "1 Rocket", "LinearSpaced", "Combine"}) {
        Gui::Click(button);
        Player::Wait(0.1);
    }
    // Without this, the empty stage awaited below could be one that was never filled.
    Player::Check(copies() >= 100, "the copies aren't there");
    Gui::Click("None");
    Player::Until("an empty stage", [&] { return copies() == 0; });
    Gui::Click("Models");
    Player::Wait(0.1);
}

// To the stage with all templates, and back.
void LookAtModels() {
    // The same button leads to the stage and back.
    auto press = [] {
        DebugWindow::instance->showGUI = true;
        Gui::Click("Model preview scene");
        Player::Wait(0.1);
    };
    press();
    Player::Until("models", [] {
        // There is no stage at first. More than 100 models keep index 99 in range, and its
        // instance shows that they were really made.
        const auto* stage = ModelPreviewSceneController::Instance.Get();
        return stage && stage->ShownModels().size() > 100 && stage->ShownModels()[99].Instance;
    });
    TryWhatItCarries();
    press();
    Player::Until("the menu again", Player::IsHome);
}

[[noreturn]] void TryTheWindow() {
    Player::Start();
    Player::Until("the first run", [] { return Main::instance && Main::instance->GetGameState() == GameState::Game; });
    auto features = Settings::instance->featuresAssetBase;
    features->debug_window = true;
    Player::Wait(5);
    PressEverything();
    // The presses may have switched these on, so they are off before the game goes to the menu.
    features->Immortal = features->AutoResumeRun = false;
    Main::instance->loadMenu("", GameState::MainMenu);
    Player::Until("the menu",
                  [] { return Main::instance->GetGameState() == GameState::MainMenu && !Main::instance->menuIsLoading; });
    Player::Wait(2);
    PressEverything();
    LookAtModels();
    // A mark for PlayOn, set after the last press that could change the coins.
    DataHandler::instance->SetInt(IntValueKey::Coins, 4321);
    DataHandler::instance->QueueSave();
    Application::Quit();
    std::exit(Engine::Run());
}

// Runs after TryTheWindow on the same data folder; the coins are the proof that its save was
// written and can be read.
[[noreturn]] void PlayOn() {
    Player::Start();
    Player::Until("the menu", [] {
        return DataHandler::instance && Main::instance && Main::instance->GetGameState() == GameState::MainMenu;
    });
    Player::Check(DataHandler::instance->CurrentCoinAmount() == 4321, "the save isn't that of the last time");
    Application::Quit();
    std::exit(Engine::Run());
}

// One of each kind.
[[noreturn]] void FinishMissions() {
    Player::Start(15);
    Player::Until("the game", [] { return DataHandler::instance && Main::instance && !Main::instance->menuIsLoading; });
    Settings::instance->featuresAssetBase->debug_window = true;
    DataHandler& player = *DataHandler::instance;
    // The numbers count from 1 and the missions from 0: for 4, those at 0 to 2 are completed by
    // hand and the one at 3 is played.
    for (int number : {1, 2, 4, 5, 6}) {
        while (player.GetCompletedMissionsCount() < number - 1) player.TryCompleteMission(player.GetCompletedMissionsCount());
        player.SelectMission(number - 1);
        Player::GoHome();
        Player::Click(Vantor::Input::ID::Button_Menu_Mission);
        Player::Until("the run", Player::IsRunning);
        DebugWindow::instance->showGUI = true;
        Player::Wait(0.1);
        Gui::Click("Finish mission");
        Player::Wait(0.1);
        DebugWindow::instance->showGUI = false;
        Player::Until(
            "a star", [&] { return player.GetCompletedMissionsCount() >= number; }, 5);
    }
    // Leaves at once without the regular end, as no later process needs this save.
    std::_Exit(0);
}

TEST(WorkshopDeathTest, FinishesMissionsOfEachKind) {
    const engine::DataFolder data;
    EXPECT_EXIT(FinishMissions(), testing::ExitedWithCode(0), "");
}

// Both processes share the folder, and the second one needs the save of the first.
TEST(WorkshopDeathTest, WhateverIsPressedTheGameGoesOnAndTheSaveStaysSound) {
    const engine::DataFolder data;
    EXPECT_EXIT(TryTheWindow(), testing::ExitedWithCode(0), "");
    EXPECT_EXIT(PlayOn(), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace game
