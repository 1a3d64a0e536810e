/*
 * Plays the beginning of the game in three processes that hand on their state through the saved
 * data and one small file. The first goes from the first run through two missions and a free run,
 * writes down its numbers and quits in an orderly way. The second must find the same numbers,
 * earns a star and ends abruptly while the star's panel is open, leaving two new numbers in the
 * file. The third checks that this progress and the coins are still there.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/track/LevelController.h"
#include "tests/ProjectFolder.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/Player.h"

// What a new player goes through in his first half hour, and what he finds when he comes back. Each start is a process of its
// own.
namespace game {
namespace {

using enum PanelId;
using Vantor::Input::ID;

DataHandler& Data() {
    return *DataHandler::instance;
}

// All in one line, since ComeBack reads only the first line of the file and compares it as a
// whole.
std::string Numbers() {
    std::string numbers;
    for (IntValueKey key : {IntValueKey::Coins, IntValueKey::Mission_Energy, IntValueKey::MissionsCompletedCount,
                            IntValueKey::SelectedMissionIndex, IntValueKey::CurrentMissionAttempts, IntValueKey::Mission_01,
                            IntValueKey::Mission_02, IntValueKey::BestScore_FreeRun, IntValueKey::FreeRunLeaderboardScore})
        numbers += fmt::format("{} {}, ", NameOf(key), Data().GetInt(key));
    return numbers + fmt::format("{} runs", Data().GetStat(StatValueKey::CountRuns));
}

// Whoever doesn't swipe runs into something.
void CrashInto(PanelId panel) {
    Player::Until("he runs", Player::IsRunning);
    // With no power left one hit is enough to open the panel, so the wait below doesn't depend on
    // how many he could bear.
    LevelController::instance->energyController->SetPower(0);
    Player::Until("the crash", [panel] { return Player::IsOpen(panel); });
}

void CheckEnergy(int expected, const char* when) {
    Player::Check(Data().GetEnergyAmount() == expected, fmt::format("{} energy {}", Data().GetEnergyAmount(), when));
}

void PlayFirstMission() {
    Player::Start();
    Player::Until("the first run", Player::IsRunning);
    Input::Play(ProjectFolder + "/tests/game/FirstRun.input");
    // The balance before the star, without the coins of this run: with 0 here and 12 found, the
    // star must make it exactly 32.
    const int coins = Data().GetInt(IntValueKey::Coins);
    Player::Until("the first star", [] { return Data().GetCompletedMissionsCount() == 1; });
    // Read with no wait after the star, or coins found in the meantime would shift the sum.
    const int found = Main::instance->RuntimeStatisticsValues->GetStat(StatValueKey::CoinsCollected);
    Player::Check(Data().GetInt(IntValueKey::Coins) == coins + found + 20, "the first star doesn't bring its 20 coins");
    Player::Until("the end of the tutorial", [] { return Data().GetFlag(FlagValueKey::TutorialDone); });
    CrashInto(UiCanvas_ContinueRun);
    Player::Click(ID::Button_ContinueRun_Close);
    Player::Until("the result", [] { return Player::IsOpen(UiCanvas_GameOver); });
    Player::GoHome();
    // He has crashed since, but after the star that must not cost energy.
    CheckEnergy(5, "after a star");
}

// Lost, continued, lost, tried again, and given up.
void PlaySecondMission() {
    Player::Click(ID::Button_Menu_Mission);
    CrashInto(UiCanvas_ContinueRun);
    Player::Click(ID::Button_ContinueRun_AdButton, "1");
    Player::Until("the next chance", [] { return !Player::IsOpen(UiCanvas_ContinueRun); });
    CrashInto(UiCanvas_ContinueRun);
    Player::Click(ID::Button_ContinueRun_Close);
    Player::Until("the result", [] { return Player::IsOpen(UiCanvas_GameOver); });
    Player::Wait(3);
    // Two crashes, but the continued one costs nothing: 5 becomes 4.
    CheckEnergy(4, "after a loss");

    Player::Click(ID::Button_RunClicked);
    Player::Until("the end of the last run", [] { return !Player::IsOpen(UiCanvas_GameOver); });
    Player::Until("the next try", Player::IsRunning);
    Player::Wait(2);
    Player::Check(!LevelController::instance->energyController->paused, "nothing counts in the next try");
    Player::Click(ID::Button_ShowPauseMenu);
    Player::Until("the pause", [] { return Player::IsOpen(UiCanvas_PauseMenu); });
    const Node& runner = *LevelController::instance->MainCharacterController->node;
    // Compared exactly below, so even a single frame of running would show.
    const float place = runner.Position().z;
    Player::Wait(1);
    Player::Check(runner.Position().z == place, "he runs on in a pause");
    Player::Click(ID::Button_GiveUp);
    Player::GoHome();
    CheckEnergy(3, "after giving up");
}

void PlayFreeRunWithLadder() {
    ResLoad::instance->GeneralConfigs->BooleanFlags.Set(GeneralFlag::MissionEnergyDisabled);
    Player::Click(ID::Button_Menu_FreeRun);
    Player::Until("the ladder", [] { return Player::IsOpen(UiCanvas_FreeRunLeaderboard); });
    // The same button once more: the first click led only to the ladder, this one starts the run.
    Player::Click(ID::Button_Menu_FreeRun);
    CrashInto(UiCanvas_ContinueRun);
    Player::Click(ID::Button_ContinueRun_Close);
    Player::Until("the ladder after the run", [] { return Player::IsOpen(UiCanvas_FreeRunLeaderboard); });
    Player::GoHome();
}

// Each part ends at home, where the next one looks for its button. Their order also matters for
// the energy, which is expected to be 5, then 4, then 3.
[[noreturn]] void PlayFirstHalfHour(const std::string& file) {
    PlayFirstMission();
    PlaySecondMission();
    PlayFreeRunWithLadder();
    std::ofstream(file) << Numbers();
    Application::Quit();
    std::exit(Engine::Run());
}

// The program is killed as soon as he sees a star.
[[noreturn]] void ComeBack(const std::string& file) {
    std::string before;
    std::getline(std::ifstream(file), before);
    Player::Start();
    Player::Until("the menu", [] { return Player::IsOpen(UiCanvas_Home); });
    // Compared before anything is clicked, as another run would change the numbers.
    Player::Check(Numbers() == before, "it was " + before + "\nand is " + Numbers());

    Player::GoHome();
    Player::Click(ID::Button_Menu_Mission);
    Player::Until("he runs", Player::IsRunning);
    LevelController::instance->energyController->AddToEnergyValue(EnergyType::Mission_Collect, 1, false);
    // Taken right after the goal is reached, before the panel opens.
    const std::string shown = fmt::format("{} {}", Data().GetInt(IntValueKey::Mission_02), Data().GetInt(IntValueKey::Coins));
    Player::Until("the star", [] { return Player::IsOpen(UiCanvas_MissionTargetReched); });
    // The unnamed stream closes at the end of this statement. A named one would still hold its
    // text at _Exit, which runs no destructors.
    std::ofstream(file) << shown;
    std::_Exit(0);
}

[[noreturn]] void ComeBackAgain(const std::string& file) {
    // If the file can't be read both stay 0, and the check for mission > 0 fails instead of
    // comparing 0 with 0.
    int mission = 0, coins = 0;
    std::ifstream(file) >> mission >> coins;
    Player::Start();
    Player::Until("the journal, which gives what the star has brought", [] { return Player::IsOpen(UiCanvas_MissionJournal); });
    Player::Check(Data().GetInt(IntValueKey::Mission_02) == mission && mission > 0, "the star is gone");
    // Not an exact match, because the journal may already have added its reward.
    Player::Check(Data().GetInt(IntValueKey::Coins) >= coins, "coins are gone");
    std::_Exit(0);
}

TEST(FirstHalfHourDeathTest, KeepsWhatThePlayerHasReached) {
    const engine::DataFolder data;
    const std::string file = data.path + "/numbers";
    // A failed expectation doesn't stop the test, so the later starts still run and may fail only
    // because of the first: look at the earliest message.
    EXPECT_EXIT(PlayFirstHalfHour(file), testing::ExitedWithCode(0), "");
    EXPECT_EXIT(ComeBack(file), testing::ExitedWithCode(0), "");
    EXPECT_EXIT(ComeBackAgain(file), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace game
