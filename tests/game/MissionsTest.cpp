#include <gtest/gtest.h>

#include <fstream>

#include "engine/routine/Routine.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/config/Mission.h"
#include "game/data/DataHandler.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/Player.h"

// Missions are won by running, in one run each, by somebody who owns what the missions before them have brought. Each is a
// process of its own.
//
//     MISSIONS=11,100,1 build/play/test-game --gtest_filter=Missions*     all from that one to that one with that seed, and what
//                                                                         each took
namespace game {
namespace {

// Behind the last place that he owns the town comes again.
SiteId Next(SiteId place) {
    for (int next = static_cast<int>(place) + 1; next < static_cast<int>(SiteId::COUNT); next++)
        if (DataHandler::instance->IsSiteUnlocked(static_cast<SiteId>(next))) return static_cast<SiteId>(next);
    return SiteId::MiniScene_MiniTown;
}

Routine FollowPlaces(std::string& places) {
    for (SiteId last = SiteId::None;; co_await NextFrame()) {
        const LevelController* level = LevelController::instance.Get();
        const Block* block = level && level->InitializeDone() ? level->currentBlock.Get() : nullptr;
        const SiteId place = block ? block->Design().Site : last;
        if (place == last) continue;
        places += fmt::format(" {}", static_cast<int>(place));
        Player::Check(last == SiteId::None || place == Next(last), "the places came in this order:" + places);
        last = place;
    }
}

// Tells the file when he had each star, and through which places the way led.
[[noreturn]] void Win(int number, int count, int seed, const std::string& file) {
    Player::Start(60, seed);
    Player::Until("the game", [] { return DataHandler::instance && Main::instance && !Main::instance->menuIsLoading; });
    DataHandler& player = *DataHandler::instance;
    while (player.GetCompletedMissionsCount() < number - 1) player.TryCompleteMission(player.GetCompletedMissionsCount());
    player.TryClaimUnclaimedMissions();
    player.SelectMission(number - 1);
    Player::GoHome();
    Player::Click(Vantor::Input::ID::Button_Menu_Mission);

    std::string places, stars;
    RoutineScheduler routines;
    routines.Start(FollowPlaces(places));
    const RunSession& run = *Main::instance->RuntimeStatisticsValues;
    for (int star = 1; star <= count; star++) {
        Player::WinStars(star);
        stars += fmt::format(", {} units {} s", run.GetStat(StatValueKey::MissionDistanceRan),
                             run.GetStat(StatValueKey::SecondsRunned));
    }
    std::ofstream(file) << number << " " << NameOf(run.MissionType) << stars << ", places" << places;
    std::_Exit(0);
}

TEST(MissionsDeathTest, CanBeWonByRunning) {
    struct Case {
        int number, stars;
    };
    std::vector<Case> cases{{13, 1}, {14, 1}, {15, 1}, {16, 1}};
    int first = 0, last = 0, seed = 1;
    const char* wish = std::getenv("MISSIONS");
    if (wish && std::sscanf(wish, "%d,%d,%d", &first, &last, &seed) == 3) {
        cases.clear();
        for (int number = first; number <= last; number++) cases.push_back({number, Mission::Stars});
    }
    for (const Case& each : cases) {
        const engine::DataFolder data;
        const std::string file = data.path + "/result";
        EXPECT_EXIT(Win(each.number, each.stars, seed, file), testing::ExitedWithCode(0), "") << "mission " << each.number;
        std::string told;
        std::getline(std::ifstream(file), told);
        if (wish) fmt::print("{}\n", told);
    }
}

}  // namespace
}  // namespace game
