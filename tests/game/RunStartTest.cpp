/*
 * Plays two starts of a free run out of the menu: one where the runner sets off on foot, and one
 * where the places have no ordinary blocks left and the game has to come back to the menu.
 * GoIntoTheMenu brings both there first. Each ends its own process, with 0 only if all waits and
 * checks were met, so changes to the session and the templates don't reach the other test.
 */
#include <gtest/gtest.h>

#include "engine/platform/Application.h"
#include "game/app/LoadingScreen.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/data/DataHandler.h"
#include "game/render/camera/CameraController.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"
#include "game/track/sites/SiteTemplate.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/Player.h"

// A run may begin where the runner stands in the menu, instead of with his landing from above.
namespace game {
namespace {

void GoIntoTheMenu() {
    Player::Start();
    // The game begins with a run, so it has to be under way before he can give it up.
    Player::Until("the first run", Player::IsRunning);
    DataHandler::instance->TryCompleteMission(0);  // before that there are no free runs
    Player::GoHome();
}

[[noreturn]] void RunOutOfTheMenu() {
    GoIntoTheMenu();
    RunSession& run = *Main::instance->RuntimeStatisticsValues;
    run.levelStartType = LevelStartType::RotateCameraAndRunToTargetSite;
    Player::Click(Vantor::Input::ID::Button_Menu_FreeRun);
    // After the click the game replaces the kind of start by its own choice. Until returns before
    // another frame runs, so the line below puts the wish back before the game goes on with it.
    Player::Until("the way of the run", [&run] { return run.levelStartType == LevelStartType::TeleportToTargetSite; });
    run.levelStartType = LevelStartType::RotateCameraAndRunToTargetSite;

    // Kept over all frames, because a runner who had dropped in would be on the ground again by
    // the time he runs.
    float highest = 0;
    Player::Until("his first steps", [&highest] {
        // Asked before each frame, so even a single dark one on the way ends the test.
        Player::Check(!LoadingScreenBase::_instance->LoadingScreenVisible(), "the picture is dark");
        const LevelController* level = LevelController::instance.Get();
        if (level && level->MainCharacterController)
            highest = std::max(highest, level->MainCharacterController->node->Position().y);
        return Player::IsRunning();
    });
    const LevelController& level = *LevelController::instance;
    Player::Check(highest < 0.5f, "he has come from above");
    Player::Check(CameraController::instance->ActiveCamera == CameraController::instance->Middle, "the view doesn't follow him");
    Player::Check(level.MainCharacterController->node->Position().z < 5, "he has not begun where he stood");
    // Only when these objects are gone does the next check ask whether he is still alive, as he
    // might have lost the ground under him with them.
    Player::Until("what came along from the menu goes", [] { return Main::instance->LoadingScreenObjects.empty(); });
    Player::Check(level.MainCharacterController->State() == CharacterLifeState::Alive && level.InitializeDone(), "he is dead");
    std::_Exit(0);
}

// Behind the first block of a place there is none that can be used.
[[noreturn]] void FindNoTrack() {
    GoIntoTheMenu();
    for (const auto& site : ResLoad::instance->SiteTemplates) {
        auto* place = static_cast<SiteTemplate*>(site.get());
        // An empty entry stays null through the cast and is passed over.
        if (!place) continue;
        std::erase_if(place->LevelBlockInfo->Blocks, [](const BlockTemplate& design) { return design.IsOrdinary(); });
        // The lists were made for the blocks before the removal, so they have to be made again for
        // those that are left.
        place->BuildIndexLists();
    }
    Player::Click(Vantor::Input::ID::Button_Menu_FreeRun);
    // Home is still open right after the click, so without this wait the next one could be met
    // before any run was tried.
    Player::Until("the level", [] { return static_cast<bool>(LevelController::instance); });
    Player::Until("home", Player::IsHome);
    std::_Exit(0);
}

TEST(RunStartDeathTest, MayLeadOutOfTheMenu) {
    // Lives until the child process has ended, as EXPECT_EXIT waits for it.
    const engine::DataFolder data;
    EXPECT_EXIT(RunOutOfTheMenu(), testing::ExitedWithCode(0), "");
}

TEST(RunStartDeathTest, LeadsBackToTheMenuWhereThereIsNoTrack) {
    const engine::DataFolder data;
    EXPECT_EXIT(FindNoTrack(), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace game
