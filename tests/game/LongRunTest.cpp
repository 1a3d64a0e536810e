#include <gtest/gtest.h>

#include <fstream>
#include <functional>
#include <set>

#include "engine/Engine.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/platform/Application.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "game/Types.h"
#include "game/app/Loading.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/UiEventService.h"
#include "game/data/DataHandler.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/grid/PathSliceBuilder.h"
#include "game/track/sites/SiteTemplate.h"
#include "game/track/ways/PathSliceBuilderResetJob.h"
#include "game/ui/panels/GUIPanels.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/Bot.h"

// The whole game, played by a bot that never fails: where it is hit, a block or the runner is wrong. Each run is a process of its
// own.
//
//     RUNS=50 build/play/test-game --gtest_filter=LongRun*        as many runs of 5 km in each place
//     WAYS=50 build/play/test-game --gtest_filter=LongRun*        as many that lead through all places
//     RUN=8,3,5 build/play/test-game --gtest_filter=LongRun*      one of them: its place, 0 for all; its seed; and the
//                                                                 speed level that it keeps, 0 when it gets faster as always
namespace game {
namespace {

constexpr float LongestWay = 25000;  // through all places

struct Wishes final : DebugService {
    explicit Wishes(SiteId site) : site(site) { Use(this); }
    const SiteId site;
    int GetSiteRestriction() const override { return site == SiteId::None ? 0 : 1 << static_cast<int>(site); }
    SiteId GetStartingSite() const override { return site; }
};

std::set<SiteId> Places() {
    std::set<SiteId> places;
    for (int site = 1; site < static_cast<int>(SiteId::COUNT); site++)
        if (NameOf(static_cast<SiteId>(site)).find("Reserved") == std::string::npos) places.insert(static_cast<SiteId>(site));
    return places;
}

// Only those with a cleft, as long as the program runs.
void KeepBlocksWithWalls(SiteTemplate& site) {
    std::erase_if(site.LevelBlockInfo->Blocks, [](const BlockTemplate& design) {
        return design.IsOrdinary() && std::ranges::find(design.LaneObjects, LaneObjectType::Obstacle_Wallrun,
                                                        &BlockTemplate::LaneObject::ObjectType) == design.LaneObjects.end();
    });
    site.BuildIndexLists();
}

void Step() {
    Time::Advance(1 / 60.0f);
    Frame::Run();
}

// A free run of somebody who has played before and owns everything, and isn't led anywhere.
void BeginRun(SiteId site, uint32_t seed) {
    Application::SetName("hoppla", "test");
    RegisterGameTypes();
    Engine::Start({.headless = true, .width = 45, .height = 80, .fixedStep = true, .seed = seed});
    Scenes::Load(Loading::FirstScene);
    while (!GUIPanels::instance || !GUIPanels::instance->isPanelActive(PanelId::UiCanvas_Home)) {
        if (DataHandler::instance) {
            DataHandler::instance->userData.SetInt(IntValueKey::MissionsClaimedCount, 1);
            DataHandler::instance->SetStuntTutorialDone(true);
            DataHandler::instance->CheckIfFirstCollision();
            DataHandler::instance->userData.SetStat(StatValueKey::StuntsPerformed, 1);
            DataHandler::instance->UnlockPowerUps();
            DataHandler::instance->UnlockSites();
        }
        Step();
    }
    for (int frame = 0; frame < 60; frame++) Step();
    static Wishes wishes(site);
    UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Button_StartGame, "1", nullptr);
}

// So far, or through all places. Tells the file where he has got and what he has collected, and ends with the number of hits.
[[noreturn]] void PlayRun(SiteId site, uint32_t seed, int speedLevel, float distance, const std::string& file,
                          bool isAlongWalls = false) {
    BeginRun(site, seed);
    if (isAlongWalls) KeepBlocksWithWalls(*SiteTemplate::Of(site));
    Bot bot;
    int hits = 0, power = 0;
    bool hasRunOnWall = !isAlongWalls;
    const Node* runner = nullptr;
    int frames = 0;
    std::set<SiteId> toSee = site == SiteId::None ? Places() : std::set<SiteId>();
    const RunSession& run = *Main::instance->RuntimeStatisticsValues;
    auto hasGotThere = [&] {
        return site == SiteId::None ? toSee.empty()
                                    : static_cast<float>(run.GetStat(StatValueKey::FreeRunDistanceRunned)) >= distance;
    };
    while (!runner || !hasGotThere()) {
        bot.Play();
        for (Camera* camera : World::All<Camera>()) camera->SetEnabled(false);  // nobody looks
        Step();
        const LevelController* level = LevelController::instance.Get();
        if (!level || !level->InitializeDone()) continue;
        runner = level->MainCharacterController->node;
        if (level->currentBlock) toSee.erase(level->currentBlock->Design().Site);
        if (speedLevel > 0) level->MainCharacterController->SetSpeed(speedLevel - 1);
        hasRunOnWall |= level->CurrentGameMode == GameMode::WallRun;
        const bool isStuck = frames++ > static_cast<int>(distance) * 60 / 10;
        if (isStuck || level->MainCharacterController->State() == CharacterLifeState::Dead) {
            fmt::print(stderr, "{} at {:.0f} in {}, level {}\n", isStuck ? "stuck" : "died", runner->Position().z,
                       LevelController::GetCurrentBlockString(), level->BlockGenSpeedIncrease);
            std::_Exit(1);
        }
        const int left = level->energyController->GetPower();
        if (left < power) {
            fmt::print(stderr, "hit at {:.0f} in {}, level {}\n", runner->Position().z, LevelController::GetCurrentBlockString(),
                       level->BlockGenSpeedIncrease);
            hits++;
            level->energyController->SetPower(power);
        }
        power = std::max(power, left);
    }
    // The frames count also those in which it loaded.
    std::ofstream(file) << Time::FrameCount() << " " << runner->Position().z << " " << run.GetStat(StatValueKey::CoinsCollected)
                        << " " << run.GetStat(StatValueKey::CountSwipeLeft) << " " << run.GetStat(StatValueKey::CountJump);
    std::_Exit(hits + !hasRunOnWall);
}

void PlayUntil(int mostSeconds, const std::function<bool()>& isSo) {
    for (int frame = 0; frame < mostSeconds * 60 && !isSo(); frame++) Step();
}

// One whole flight, and one that ends with the run. Ends with the number of things that aren't as they should be afterwards.
[[noreturn]] void Fly() {
    int wrong = 0;
    auto expect = [&wrong](bool isSo, const char* what) {
        if (!isSo) fmt::print(stderr, "not so: {}\n", what);
        wrong += !isSo;
    };
    BeginRun(SiteId::MiniScene_MiniTown, 1);
    PlayUntil(60, [] { return LevelController::instance && LevelController::instance->InitializeDone(); });
    LevelController& level = *LevelController::instance;
    MainCharacterController& runner = *level.MainCharacterController;
    const RunSession& run = *Main::instance->RuntimeStatisticsValues;
    for (bool isCutShort : {false, true}) {
        PlayUntil(1, [] { return false; });
        const int coins = run.GetStat(StatValueKey::CoinsCollected);
        level.ChangeGameMode(GameMode::SuperHero, 0);
        PlayUntil(10, [&] { return runner.ActiveController->ControlState.Has(ControlStateFlags::InputControl); });
        PlayUntil(2, [] { return false; });
        expect(level.energyController->paused, "meters wait");
        Input::FeedKey(Key::Left, true);
        Input::FeedKey(Key::Left, false);
        PlayUntil(1, [] { return false; });
        expect(std::abs(runner.node->Position().x - LevelController::GetLaneXPos(Lane::Left)) < 0.01f, "he changes lanes");
        level.RunEnding = isCutShort;
        Bot bot;
        PlayUntil(40, [&] {
            bot.Play();
            // His new track leads on to a higher place before he is there.
            if (PathSliceBuilderResetJob::Done) level.ChangeCurrentSiteTemplate(*SiteTemplate::Of(SiteId::Mountains_Mountaintop));
            return isCutShort || level.CurrentGameMode == GameMode::Default;
        });
        Step();
        expect(!level.energyController->paused, "meters go on");
        expect(PathSliceBuilder::Instance->IsEnabled(), "the track is seen");
        expect(!World::Find("SHL_coinHolderBLock"), "the coins are gone");
        if (isCutShort) break;
        expect(run.GetStat(StatValueKey::CoinsCollected) > coins + 150, "he can follow the coins");
        expect(runner.ActiveController == runner.BasicRunner.Get(), "he runs");
        expect(runner.node->Position().y == LevelController::GetGroundYPos(), "he is on the ground");
        const float z = runner.node->Position().z;
        const Block* block = level.GetBlockFromPositionZ(z, false);
        expect(block && block->node->Position().y == runner.node->Position().y, "that is the track");
        PlayUntil(1, [] { return false; });
        expect(runner.node->Position().z > z + 15, "he gets on");
    }
    std::_Exit(wrong);
}

// To the first corner. Ends with the number of frames that draw too much while the road turns off, when two are near.
[[noreturn]] void TurnOff() {
    constexpr int MostCalls = 60, MostTriangles = 60'000;
    BeginRun(SiteId::MiniScene_MiniTown, 1);
    Bot bot;
    int tooMuch = 0, turning = 0;
    auto isTurning = [] { return LevelController::instance && LevelController::instance->RotatingWithJunction; };
    for (int frame = 0; frame < 120 * 60 && (turning == 0 || isTurning()); frame++) {
        bot.Play();
        for (Camera* camera : World::All<Camera>()) camera->SetEnabled(isTurning());
        Step();
        if (!isTurning() || turning++ == 0) continue;  // nobody has looked yet
        const Graphics::Counts counts = Graphics::GetCounts();
        if (counts.calls <= MostCalls && counts.triangles <= MostTriangles) continue;
        fmt::print(stderr, "{} calls, {} triangles\n", counts.calls, counts.triangles);
        tooMuch++;
    }
    std::_Exit(turning > 10 ? tooMuch : 255);
}

std::string Play(SiteId site, uint32_t seed, int speedLevel, float distance) {
    const engine::DataFolder data;
    const std::string file = data.path + "/result";
    EXPECT_EXIT(PlayRun(site, seed, speedLevel, distance, file), testing::ExitedWithCode(0), "")
        << NameOf(site) << " " << seed << " " << speedLevel;
    std::string result;
    std::getline(std::ifstream(file), result);
    return result;
}

TEST(LongRunDeathTest, EverythingCanBePassedAndComesAgain) {
    int site = 0, seed = 0, speedLevel = 0;
    if (const char* run = std::getenv("RUN"); run && std::sscanf(run, "%d,%d,%d", &site, &seed, &speedLevel) == 3) {
        Play(static_cast<SiteId>(site), seed, speedLevel, site == 0 ? LongestWay : 5000);
        return;
    }

    const std::string first = Play(SiteId::MiniScene_MiniTown, 1, 0, 500);
    EXPECT_NE(first, "");
    EXPECT_EQ(Play(SiteId::MiniScene_MiniTown, 1, 0, 500), first);

    // All blocks of a place come before one comes again, so that 3 km show them all.
    const char *runs = std::getenv("RUNS"), *ways = std::getenv("WAYS");
    for (seed = 1; runs && seed <= std::atoi(runs); seed++)
        for (SiteId place : Places())
            for (speedLevel = 0; speedLevel <= 5; speedLevel++) Play(place, seed, speedLevel, speedLevel == 0 ? 5000 : 3000);
    for (seed = 1; ways && seed <= std::atoi(ways); seed++) Play(SiteId::None, seed, 0, LongestWay);
}

TEST(LongRunDeathTest, LeadsAlongWalls) {
    const engine::DataFolder data;
    for (auto [site, speedLevel] :
         {std::pair{SiteId::Mountains_Canyon, 2}, {SiteId::Mountains_LavaCaves, 3}, {SiteId::Mountains_Mountaintop, 5}})
        EXPECT_EXIT(PlayRun(site, 1, speedLevel, 300, data.path + "/result", true), testing::ExitedWithCode(0), "")
            << NameOf(site);
}

TEST(LongRunDeathTest, AFlightLeavesNothingBehind) {
    const engine::DataFolder data;
    EXPECT_EXIT(Fly(), testing::ExitedWithCode(0), "");
}

TEST(LongRunDeathTest, CornersAreCheapToDraw) {
    const engine::DataFolder data;
    EXPECT_EXIT(TurnOff(), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace game
