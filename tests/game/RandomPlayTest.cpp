/*
 * Plays the game at random and checks after each frame of the random play that no coins vanish, no
 * counter falls below zero and each run begins with empty statistics. PlayAnyhow seeds the dice,
 * brings the player to some random progress and then takes turns between DoAnything and RunFrames,
 * which calls CheckAll. All choices come from one generator, so an added or removed draw changes
 * everything after it for the same seed. A failed check ends the process, which is why each seed
 * plays in a death test.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/UiEventService.h"
#include "game/data/DataHandler.h"
#include "game/runner/energy/EnergyController.h"
#include "game/skills/SkillExecuter.h"
#include "game/track/LevelController.h"
#include "game/ui/UIController.h"
#include "game/ui/panels/GUIPanels.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/Player.h"

// Somebody who does anything at any moment, in menus and in runs.
//     SEEDS=50 build/test/test-game --gtest_filter=RandomPlay*        as many of his kind
namespace game {
namespace {

using Vantor::Input::ID;

std::mt19937 dice;

int Draw(int count) {
    // Gives 0 to count - 1, so count has to be above 0. The standard fixes the numbers of mt19937
    // but not those of its distributions, so a plain remainder keeps a seed's draws the same with
    // each library.
    return static_cast<int>(dice() % static_cast<unsigned>(count));
}

// The list must not be empty. The result refers into the list and isn't a copy.
template <class List>
auto& DrawOf(List& list) {
    return list[Draw(static_cast<int>(std::size(list)))];
}

// What he has paid.
struct Receipts final : AnalyticsService {
    int coins = 0;
    // Counts what is spent, so that CheckAll can add it to what is left.
    void CurrencyUsed(int value, CurrencyUseReason) override { coins += value; }
} receipts;

// What holds after each frame.
void CheckAll() {
    static int coins = 0;  // with those that he has spent
    static Ref<LevelController> run;
    const DataHandler& player = *DataHandler::instance;
    // Paying leaves the sum as it is: 500 coins become 300 and a receipt of 200. Finding coins
    // raises it, so only a fall is an error. The first call compares with 0.
    const int before = std::exchange(coins, player.CurrentCoinAmount() + receipts.coins);
    Player::Check(coins >= before, fmt::format("{} coins are gone", before - coins));
    for (int i = 1; i < static_cast<int>(IntValueKey::COUNT); i++) {
        const auto key = static_cast<IntValueKey>(i);
        // An age that isn't known, and losses in a row.
        const bool isSigned = key == IntValueKey::UserAge || key == IntValueKey::MissionWinLoseInRow;
        Player::Check(player.GetInt(key) >= 0 || isSigned, fmt::format("he has {} {}", player.GetInt(key), NameOf(key)));
    }
    // Goes on only in the first frame in which the level is another one, before the run can have
    // counted much. When a level has just gone, run is empty and the loop below doesn't start.
    if (run == LevelController::instance) return;
    run = LevelController::instance;
    for (int i = 1; run && i < static_cast<int>(StatValueKey::COUNT); i++) {
        const auto key = static_cast<StatValueKey>(i);
        const int count = Main::instance->RuntimeStatisticsValues->GetStat(key);
        Player::Check(count == 0, fmt::format("a run begins with {} {}", count, NameOf(key)));
    }
}

void RunFrames(int count) {
    // One call in three has long frames, as on a slow device. Thirty of them are 6 seconds of the
    // game instead of half a second.
    const float length = Draw(3) == 0 ? 0.2f : 1 / 60.0f;
    for (int i = 0; i < count; i++) {
        for (Camera* camera : World::All<Camera>()) camera->SetEnabled(false);  // nobody looks
        Time::Advance(length);
        Frame::Run();
        CheckAll();
    }
}

void Press(Key key) {
    Log::Info("He presses {}", NameOf(key));
    // Both go in before the next frame, so the key is never held over several frames.
    for (bool down : {true, false}) Input::FeedKey(key, down);
}

void PressAnyButton() {
    const GUIPanelBase* panel = GUIPanels::instance->GetLatestPanel();
    // With a panel open, three presses in four go to it and the rest to the buttons below
    // UIController. Without one, Draw isn't called at all.
    const auto buttons = (panel && Draw(4) ? panel->node : UIController::instance->node)->GetAllBelow<InputListener>();
    // DrawOf can't choose from an empty list, as it would divide by 0.
    if (buttons.empty()) return;
    const InputListener& button = *DrawOf(buttons);
    if (button.arg2 == ID::Button_CloseApplication) return;  // he plays on
    Log::Info("He presses {} {}", NameOf(button.arg2), button.arg1);
    EventSystem::Click(button.node);
}

void LookAway() {
    Log::Info("He looks away");
    Application::Raise(ApplicationEvent::FocusLost);
    // The game runs on for 0 to 59 frames without focus. With 0 the loss and the return follow
    // each other directly.
    RunFrames(Draw(60));
    Application::Raise(ApplicationEvent::FocusGained);
}

void DoAnythingInRun() {
    constexpr Key moves[] = {Key::Left, Key::Right, Key::Up, Key::Down, Key::Space};
    constexpr GlobalType skills[] = {GlobalType::Skill_SuperPowers, GlobalType::Skill_DoubleCoins, GlobalType::Skill_Magnet,
                                     GlobalType::Skill_FirstPerson, GlobalType::Skill_Pogostick};
    LevelController& level = *LevelController::instance;
    // The first three cases have one chance in eight each, and 3 to 7 leave five in eight for the
    // keys.
    switch (Draw(8)) {
        case 0:
            Log::Info("He crashes");
            return level.energyController->SetPower(0);
        case 1:
            Log::Info("He finds a power-up");
            return SkillExecuter::ExecuteItemAssetSkills(DrawOf(skills));
        case 2:
            // In any other mode this turn passes without a deed.
            if (level.CurrentGameMode != GameMode::Default) return;
            Log::Info("He takes off");
            return level.ChangeGameMode(GameMode::SuperHero, 0);
        default:
            return Press(DrawOf(moves));
    }
}

void DoAnything() {
    // Of 20 numbers, 0 looks away and 1 and 2 press Escape. At home 3 to 7 start a run and 8 to 19
    // press some button; in a run all from 3 on go to DoAnythingInRun.
    const int kind = Draw(20);
    if (kind == 0) return LookAway();
    if (kind < 3) return Press(Key::Escape);
    if (Player::IsRunning()) return DoAnythingInRun();
    if (Player::IsHome() && kind < 8) {
        const ID start = Draw(2) ? ID::Button_Menu_FreeRun : ID::Button_Menu_Mission;
        Log::Info("He presses {}", NameOf(start));
        // Raises the event itself, so it doesn't matter whether such a button can be clicked just
        // now.
        return UiEventService::Get().EventReceivedTarget(start, "", nullptr);
    }
    PressAnyButton();
}

[[noreturn]] void PlayAnyhow(int seed) {
    constexpr int Deeds = 80;
    dice.seed(static_cast<unsigned>(seed));
    std::vector<std::string> links;
    // A pointer to a local variable is enough, since this function ends only through an exit,
    // which doesn't destroy it.
    Application::RecordLinks(&links);
    // Set before the start, so that a warning or an error while loading ends the test too.
    Log::Listen([](Log::Kind kind, std::string_view) { Player::Check(kind == Log::Kind::Information, "that is an error"); });
    Player::Start(60, seed);
    Player::Until("the game", [] { return DataHandler::instance && Main::instance && !Main::instance->menuIsLoading; });
    DataHandler& player = *DataHandler::instance;
    // Between 0 and 19 missions are done already. The loop relies on each call raising the count.
    for (int missions = Draw(20); player.GetCompletedMissionsCount() < missions;)
        player.TryCompleteMission(player.GetCompletedMissionsCount());
    // Has to come before the first CheckAll, which would take a smaller amount for a loss.
    player.SetInt(IntValueKey::Coins, Draw(5000));
    AnalyticsService::Use(&receipts);
    for (int i = 0; i < Deeds; i++) {
        DoAnything();
        // Each deed gets at least one frame and at most 30, so the next often comes while its
        // effects still last.
        RunFrames(1 + Draw(30));
    }
    Log::Info("He goes home");
    Player::GoHome();
    Application::Quit();
    // Quit has been asked for already, so Run is there to bring the game to its end, and its
    // result becomes the exit code that the test wants to be 0.
    std::exit(Engine::Run());
}

TEST(RandomPlayDeathTest, WhateverSomebodyDoesTheGameGoesOn) {
    const char* seeds = std::getenv("SEEDS");
    // Seeds count from 1, three of them by default. A SEEDS that isn't a number reads as 0 and
    // plays none.
    for (int seed = 1; seed <= (seeds ? std::atoi(seeds) : 3); seed++) {
        const engine::DataFolder data;
        EXPECT_EXIT(PlayAnyhow(seed), testing::ExitedWithCode(0), "") << "seed " << seed;
    }
}

}  // namespace
}  // namespace game
