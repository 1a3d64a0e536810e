// A game without screens: the player's data with its file, a small configuration, and a clock that the test turns.
#pragma once

#include <gmock/gmock.h>
#include <unistd.h>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/platform/Application.h"
#include "engine/routine/Routine.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/AudioBaseAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/GlobalTypeInfoAsset.h"
#include "game/config/LaneObjectInfoAsset.h"
#include "game/config/MissionFixesAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/config/SaveValueLimitsAsset.h"
#include "game/config/SpritesLinkerAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/config/enums/TextId.h"
#include "game/data/DataHandler.h"
#include "game/data/PlayerScreens.h"
#include "game/data/storage/Database.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {

// Notes what the player gets to see, one word each.
struct SeenScreens final : PlayerScreens {
    // Take leaves these alone, so they add up over the whole test, restarts included.
    std::vector<std::string> messages;
    std::string seen;
    std::vector<Value> contents;  // of the chest that was shown last
    bool stuntUp = false;

    SeenScreens() { Use(this); }
    // Hands over the words since the last call and starts afresh, so an empty answer means that
    // nothing was noted in between.
    std::string Take() { return std::exchange(seen, ""); }

    void ShowMessage(TextId text, const std::string& detail) override { messages.push_back(NameOf(text) + " " + detail); }
    bool TakeStuntUp() override { return std::exchange(stuntUp, false); }
    void OfferCoinVideo() override { seen += "video "; }
    void ShowOutOfCoins() override { seen += "coins "; }
    void ShowOutOfEnergy(bool offerFreeRun) override { seen += offerFreeRun ? "energy " : "energy! "; }
    void ShowUpdateAvailable() override { seen += "update "; }
    void ShowChest(GlobalType chest, const std::vector<Value>& shown) override { seen += NameOf(chest) + " ", contents = shown; }
    void SetPreviousClaimRewards(const std::vector<Value>& shown) override { seen += "reached ", contents = shown; }
    // Names only the first thing granted; at(0) throws if the list is empty.
    void ShowBoughtPurchase(const std::vector<Value>& granted, const std::vector<Value>&) override {
        seen += fmt::format("bought {} ", NameOf(granted.at(0).Type));
    }
    void ShowDailyMissionCompleted(int mission) override { seen += fmt::format("daily {} ", mission); }
    void PauseRun() override { seen += "pause "; }
};

// Play is Launch followed by LoadSave, and tests that look at the time before a save is read call
// the two themselves. The configuration, the clock and the data folder belong to the fixture and
// not to the running game, so they outlast Leave, and a restart finds the files of the run before.
class PlayerTest : public SceneTest {
protected:
    PlayerTest() {
        // Central European time, one hour ahead of UTC and two in summer, whatever the machine
        // uses. tzset makes mktime take it up, so it has to come before GoTo.
        setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", true);
        tzset();
        RoutineScheduler::JoinFrame();
        GoTo(1, 12);
        MakeConfiguration();
    }
    ~PlayerTest() override {
        // The game ends first, while the members it uses still exist. The clock and the
        // application are static and would carry over into the next test.
        Leave();
        Clock::SetOffset(0);
        Application::Reset();
    }

    // ---- the program's life
    void Launch() {
        // Static, so a true left by an earlier quit would last into this launch.
        MainBase::quitting = false;
        auto* settings = Node::Make("settings")->Add<Settings>();
        settings->UseFeatures(features);
        Node* db = Node::Make("db");
        db->Add<Database>();
        Wait(Database::instance->StartLoad1());
        Wait(Database::instance->StartLoad2());

        auto* resources = Node::Make("resources")->Add<ResLoad>();
        resources->SetEnabled(false);  // loads nothing
        // Shared, not copied: what a test adds to a configuration between two launches is there in
        // the next.
        resources->GeneralConfigs = configs;
        resources->missionsAsset = missions;
        resources->missionsInfoAsset = missionsInfo;
        resources->dailyMissionsAsset = daily;
        resources->currenciesAsset = currencies;
        resources->characterInfoAsset = characters;
        resources->accessoriesAsset = accessories;
        resources->themeInfoAsset = sites;
        resources->MissionFixesAsset = fixes;
        resources->saveValueLimitsAsset = limits;
        Node::Make("main")->Add<Main>();
        Node::Make("data")->Add<DataHandler>();
    }
    // What the start-up does with the save.
    void LoadSave() {
        Database::instance->StartReadingSave();
        WaitUntil([] { return Database::instance->IsSaveRead(); });
        Settings::instance->saveDataLoaded(true, true, true);
        Settings::instance->saveDataLoaded(false, false, false);
        RunFrames(3);
    }
    void Play() {
        Launch();
        LoadSave();
    }
    void PlayWithoutCoins() {
        Play();
        // Takes away the coins a new player starts with, so that a test can count from 0.
        Values().SetInt(IntValueKey::Coins, 0);
    }
    void Leave() {
        // Comes before the world ends, so that what listens inside can still answer, for instance
        // with a last save.
        Application::Raise(ApplicationEvent::Quit);
        World::Quit();
        Frame::Run();
    }
    void PlayAgain() {
        // References from Player() or Values() belong to the game that ends here; get them again
        // afterwards.
        Leave();
        Play();
    }

    static void WaitUntil(const std::function<bool()>& condition) {
        // At most 20,000 rounds of half a millisecond, so at least 10 seconds before giving up.
        // Game time moves on by only 2 seconds in that span, and by 0.01 in a wait of 100 rounds,
        // so waiting hardly sets off timers such as the save after a second.
        for (int i = 0; i < 20'000 && !condition(); i++) {
            RunFrames(1, 0.0001f);
            usleep(500);
        }
        // A failed ASSERT leaves this function only; the calling test is marked as failed but goes
        // on.
        ASSERT_TRUE(condition());
    }
    static void Wait(const RoutineHandle& routine) {
        WaitUntil([&] { return !routine.IsRunning(); });
    }
    static void WaitForJobs() {
        WaitUntil([] { return Database::instance->allJobsDone(); });
    }

    // ---- the clock: a local time of March 2027, which begins on a Monday; summer time begins on the 28th
    static void GoTo(int day, int hour, int minute = 0) {
        // Months count from 0 and years from 1900, so 2 and 127 are March 2027. With -1 mktime
        // finds out by itself whether summer time applies.
        tm wanted{.tm_min = minute, .tm_hour = hour, .tm_mday = day, .tm_mon = 2, .tm_year = 127, .tm_isdst = -1};
        // The old offset has to go first, or it would be part of now and falsify the difference.
        Clock::SetOffset(0);
        // Whole seconds only, so the clock lands up to a second after the wanted time.
        int64_t now = (Clock::UtcTicks() - TimeTools::TicksEpoch) / Clock::TicksPerSecond;
        Clock::SetOffset((mktime(&wanted) - now) * Clock::TicksPerSecond);
    }

    static DataHandler& Player() { return *DataHandler::instance; }
    static UserData& Values() { return DataHandler::instance->userData; }
    static RunSession& Run() { return *Main::instance->RuntimeStatisticsValues; }

    void MakeConfiguration();

    engine::DataFolder folder;
    engine::LogCapture log;
    SeenScreens screens;
    std::shared_ptr<FeatureOnOff> features = std::make_shared<FeatureOnOff>();
    std::shared_ptr<GeneralConfigsAsset> configs = std::make_shared<GeneralConfigsAsset>();
    std::shared_ptr<MissionsAsset> missions = std::make_shared<MissionsAsset>();
    std::shared_ptr<MissionsInfoAsset> missionsInfo = std::make_shared<MissionsInfoAsset>();
    std::shared_ptr<DailyMissionsAsset> daily = std::make_shared<DailyMissionsAsset>();
    std::shared_ptr<CurrenciesAsset> currencies = std::make_shared<CurrenciesAsset>();
    std::shared_ptr<CharacterInfoAsset> characters = std::make_shared<CharacterInfoAsset>();
    std::shared_ptr<AccessoriesAsset> accessories = std::make_shared<AccessoriesAsset>();
    std::shared_ptr<ThemeInfoAsset> sites = std::make_shared<ThemeInfoAsset>();
    std::shared_ptr<MissionFixesAsset> fixes = std::make_shared<MissionFixesAsset>();
    std::shared_ptr<SaveValueLimitsAsset> limits = std::make_shared<SaveValueLimitsAsset>();
};

}  // namespace game
