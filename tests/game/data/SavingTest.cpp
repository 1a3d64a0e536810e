/*
 * Checks when the player's progress is written, which save is taken at the next start, and when a
 * copy from elsewhere may replace it. A test changes values through Player() or Values(), has them
 * saved by QueueSave, by the passing of time or by quitting, and then compares generationCount or
 * restarts with PlayAgain to read the file anew. Jobs write in the background, so a test waits for
 * them before it counts saves or opens files.
 */
#include <fmt/ranges.h>

#include "engine/platform/ManualEvent.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/NetworkService.h"
#include "game/data/storage/LoadSaveDataQuery.h"
#include "game/data/storage/PlayerFile.h"
#include "game/data/storage/WriteAccountJob.h"
#include "game/texts/LocalizationTexts.h"
#include "tests/game/data/PlayerTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Saving : public PlayerTest {
protected:
    // As another program finds it.
    int CountSaves() {
        // Waits so that nothing is under way when the number is read. Starting makes saves too, so
        // tests compare two counts.
        WaitForJobs();
        return Values().generationCount;
    }
};

TEST_F(Saving, GivesOnlyANewPlayerCoins) {
    Play();
    EXPECT_EQ(Player().CurrentCoinAmount(), 3000);
    // Leaves 100 of 3000, so a second gift at the next start would show.
    ASSERT_TRUE(Player().TrySpendCoins(2900, CurrencyUseReason::none));
    const std::string guid = Player().GetGuid();
    EXPECT_EQ(guid.size(), 32u);

    Leave();
    Launch();
    // The player's data is still blank here; a save now would replace the real one.
    Application::Raise(ApplicationEvent::Pause);
    EXPECT_EQ(Values().generationCount, 0);  // nothing of this may reach the disk
    LoadSave();
    EXPECT_EQ(Player().CurrentCoinAmount(), 100);
    EXPECT_EQ(Player().GetGuid(), guid);
    EXPECT_EQ(Values().GetInt(IntValueKey::LaunchCount), 2);
    EXPECT_EQ(Values().GetInt(IntValueKey::SessionCount), 2);
}

TEST_F(Saving, GetsWhatANewVersionUnlocksEarlier) {
    Play();
    Player().QueueSave();
    WaitForJobs();
    // Launch hands on the same object, so the next start sees the addition. Mission 0 was already
    // reached in the first start, and its new reward has to be given afterwards.
    missions->Missions[0].MissionReachedRewards.push_back(
        {{{GlobalType::Reward_UnlockSite, static_cast<int>(SiteId::MiniScene_FossilMuseum)}}});
    PlayAgain();
    EXPECT_TRUE(Player().IsSiteUnlocked(SiteId::MiniScene_FossilMuseum));
}

TEST_F(Saving, WritesOnlyWhatHasChanged) {
    Play();
    Player().QueueSave();
    const int saves = CountSaves();
    Player().QueueSave();
    Player().SetInt(IntValueKey::Coins, Player().CurrentCoinAmount());
    Player().QueueSave();
    EXPECT_EQ(CountSaves(), saves);
    Player().CoinsGiven(1, CurrencyGainReason::none, false);
    Player().QueueSave();
    EXPECT_EQ(CountSaves(), saves + 1);

    // By itself after a second, and after three in a run.
    Player().CoinsGiven(1, CurrencyGainReason::none, false);
    RunFrames(2, 1);
    EXPECT_EQ(CountSaves(), saves + 2);
    Main::instance->SetGameState(GameState::Game);
    Player().CoinsGiven(1, CurrencyGainReason::none, false);
    RunFrames(2, 1);
    EXPECT_EQ(CountSaves(), saves + 2);
    RunFrames(2, 1);
    EXPECT_EQ(CountSaves(), saves + 3);
}

TEST_F(Saving, DoesNotPileUpBeforeASlowDisk) {
    struct SlowJob final : DatabaseJob {
        engine::ManualEvent diskIsReady;
        // Holds up the database until the test sets the event, so later saves have to wait behind
        // it.
        void Run(PlayerFile&) override { diskIsReady.Wait(); }
    };
    PlayWithoutCoins();
    const int saves = CountSaves();
    auto job = std::make_shared<SlowJob>();
    Database::instance->executeAsync(job);
    // Twenty changes in twenty seconds would be worth about twenty saves by the clock; at most two
    // may come of them.
    for (int second = 0; second < 20; second++) {
        Player().CoinsGiven(1, CurrencyGainReason::none, false);
        RunFrames(1, 1);
    }
    // Has to come before the next wait for jobs, which could not end otherwise.
    job->diskIsReady.Set();
    RunFrames(2, 1);
    EXPECT_LE(CountSaves(), saves + 2);
    PlayAgain();
    EXPECT_EQ(Player().CurrentCoinAmount(), 20);
}

// The counters of a run are in every save, and count once.
TEST_F(Saving, HoldsTheRunThatGoesOn) {
    Play();
    Run().AddStat(StatValueKey::CoinsCollected, 7);
    Player().QueueSave();
    Player().QueueSave();
    // The 7 are in the save but not yet in the player's total, so two saves must not make 14 of
    // them.
    EXPECT_EQ(Player().GetStat(StatValueKey::CoinsCollected), 0);
    PlayAgain();
    EXPECT_EQ(Player().GetStat(StatValueKey::CoinsCollected), 7);

    Run().AddStat(StatValueKey::CoinsCollected, 2);
    // Moves the run's counters over: the total becomes 7 + 2 = 9 and the run is back at 0.
    Player().savePlayerData(false, true, true, false, false, false);
    EXPECT_EQ(Player().GetStat(StatValueKey::CoinsCollected), 9);
    EXPECT_EQ(Run().GetStat(StatValueKey::CoinsCollected), 0);
}

TEST_F(Saving, BeginsANewDayInAGameLeftOpen) {
    Play();
    Values().SetInt(IntValueKey::DailyMissionsClaimed, 1);
    // Sets the clock and lets twelve one-second frames pass, so that a check made only now and
    // then gets its turn.
    auto countSessionsAt = [](int day, int hour, int minute) {
        GoTo(day, hour, minute);
        RunFrames(12, 1);
        return Values().GetInt(IntValueKey::SessionCount);
    };
    Main::instance->SetGameState(GameState::MainMenu);
    EXPECT_EQ(countSessionsAt(1, 23, 59), 1);
    EXPECT_EQ(countSessionsAt(2, 0, 0), 2);
    EXPECT_EQ(Values().GetInt(IntValueKey::DailyMissionsClaimed), 0);
    EXPECT_EQ(countSessionsAt(1, 12, 0), 3);  // what waits for a time would wait for too long
    Main::instance->SetGameState(GameState::Game);
    EXPECT_EQ(countSessionsAt(4, 0, 0), 3);
}

TEST_F(Saving, ClosesTheSessionWithAPauseAndOpensItAgain) {
    Play();
    EXPECT_TRUE(Player().sessionOpen);
    Main::instance->SetGameState(GameState::Game);
    Player().CoinsGiven(5, CurrencyGainReason::none, false);
    const int saves = CountSaves();
    // Shorter than the three seconds after which a run is saved, so the one new save below comes
    // from the pause.
    RunFrames(2, 1);
    Application::Raise(ApplicationEvent::Pause);
    EXPECT_FALSE(Player().sessionOpen);
    EXPECT_EQ(screens.Take(), "pause ");
    EXPECT_EQ(CountSaves(), saves + 1);
    EXPECT_NEAR(Values().GetInt(IntValueKey::TotalTimeInGame), 2, 1);
    Application::Raise(ApplicationEvent::Resume);
    EXPECT_TRUE(Player().sessionOpen);
    EXPECT_EQ(Values().GetInt(IntValueKey::SessionCount), 2);

    // A video takes the focus, but the player is still there.
    Main::instance->ignoreApplicationPause(true, IgnorePauseReason::ShowAd);
    // While the reason is set, these three events leave the run, the session and the count of 2
    // alone.
    Application::Raise(ApplicationEvent::FocusLost);
    Application::Raise(ApplicationEvent::Pause);
    Application::Raise(ApplicationEvent::Resume);
    EXPECT_EQ(screens.Take(), "");
    EXPECT_TRUE(Player().sessionOpen);
    EXPECT_EQ(Values().GetInt(IntValueKey::SessionCount), 2);
}

TEST_F(Saving, StopsTheRunWhenThePlayerTurnsToAnotherWindow) {
    Play();
    Application::Raise(ApplicationEvent::FocusLost);
    EXPECT_EQ(screens.Take(), "");
    Main::instance->SetGameState(GameState::Game);
    Application::Raise(ApplicationEvent::FocusLost);
    EXPECT_EQ(screens.Take(), "pause ");
    EXPECT_TRUE(Player().sessionOpen);
}

TEST_F(Saving, TakesTheGoodSaveWhenTheLastOneIsDamaged) {
    // Saves written while this object exists come out damaged.
    struct DamagingWindow final : DebugService {
        DamagingWindow() { Use(this); }
        bool IsCorruptSaveOn() const override { return true; }
    };
    Play();
    Player().SetInt(IntValueKey::Coins, 50);
    Player().QueueSave();
    // The 50 has to be on disk before the damaging starts.
    WaitForJobs();
    {
        DamagingWindow window;
        for (int coins : {60, 70, 80}) {
            Player().SetInt(IntValueKey::Coins, coins);
            Player().QueueSave();
        }
        // Leaves inside the block, so the save made on quitting is damaged too.
        Leave();
    }
    Play();
    EXPECT_EQ(Player().CurrentCoinAmount(), 50);
    EXPECT_THAT(screens.messages, ElementsAre(HasSubstr("txt_save_from_earlier")));
}

TEST_F(Saving, TriesAgainWhenTheDiskWasFull) {
    Play();
    Player().QueueSave();
    WaitForJobs();
    Player().SetInt(IntValueKey::Coins, 50);
    // A job that fails takes the others of its batch with it.
    struct FullDisk final : DatabaseJob {
        void Run(PlayerFile&) override { throw std::runtime_error("database or disk is full"); }
    };
    // Kept by the test to look at its failure afterwards: this job does not throw, but bears the
    // error of the one beside it.
    auto save = Values().MakeSaveJob(1, 1, Values().Serialize(), false);
    Database::instance->executeAsync({save, std::make_shared<FullDisk>()});
    Database::instance->executeAsync({Values().MakeSaveJob(1, 1, Values().Serialize(), false), std::make_shared<FullDisk>()});
    WaitForJobs();
    EXPECT_THAT(save->failure, HasSubstr("disk is full"));
    EXPECT_THAT(screens.messages, ElementsAre(HasSubstr("disk is full")));  // once
    PlayAgain();
    // Neither batch has stored the 50, so it comes from a later save: failed values still count as
    // unsaved.
    EXPECT_EQ(Player().CurrentCoinAmount(), 50);
}

TEST_F(Saving, DoesNotStartWithoutAUsableFile) {
    // Holds the file open as a second program would, until the test ends.
    PlayerFile other(Application::PersistentFolder());
    Node::Make("db")->Add<Database>();
    Wait(Database::instance->StartLoad1());
    EXPECT_TRUE(Application::IsQuitting());
    EXPECT_NE(Application::ExitCode(), 0);
    EXPECT_THAT(log.Text(), HasSubstr("already running"));
}

// ---- the server's copy

struct FakeServer final : NetworkService {
    std::vector<SaveBlock> sent;
    FakeServer() { Use(this); }
    void SendSave(const SaveBlock& save) override { sent.push_back(save); }
};

TEST_F(Saving, ExchangesNewerSavesWithTheServer) {
    FakeServer server;
    features->networking = true;
    Play();
    Player().SetInt(IntValueKey::Coins, 50);
    Player().SaveAndSend();
    const SaveBlock sent = server.sent.back();
    EXPECT_TRUE(LoadSaveDataQuery::VerifyHash(sent.version, sent.data, sent.hash));
    // The hash covers the version, so the same data under another version does not pass.
    EXPECT_FALSE(LoadSaveDataQuery::VerifyHash(sent.version + 1, sent.data, sent.hash));
    EXPECT_EQ(sent.generation, Values().generationCount);

    // From another device, where the game went on.
    UserDataValues others;
    ASSERT_TRUE(others.Deserialize(sent.data));
    others.SetInt(IntValueKey::Coins, 90);
    const Bytes data = others.Serialize();
    // Refused in turn: a generation that is not newer, another version, and data one byte short.
    // The coins stay at 50 until the fourth block, which is right in all three.
    EXPECT_FALSE(Values().ApplyLoadedBlock(1, 0, sent.generation, data));
    EXPECT_FALSE(Values().ApplyLoadedBlock(2, 0, sent.generation + 1, data));
    EXPECT_FALSE(Values().ApplyLoadedBlock(1, 0, sent.generation + 1, std::span(data).first(data.size() - 1)));
    EXPECT_EQ(Player().CurrentCoinAmount(), 50);
    EXPECT_TRUE(Values().ApplyLoadedBlock(1, 0, sent.generation + 1, data));
    EXPECT_EQ(Player().CurrentCoinAmount(), 90);
    Settings::instance->saveDataLoaded(false, true, false);
    PlayAgain();
    EXPECT_EQ(Player().CurrentCoinAmount(), 90);
}

// Each start makes some saves. What another device has done meanwhile counts more, unless the player has gone on here.
TEST_F(Saving, TakesTheServersSaveAfterAStartOnly) {
    FakeServer server;
    features->networking = true;
    // Both rounds use the same files. The second begins with the 90 coins taken in the first, so 5
    // more make 95.
    for (const bool goesOn : {false, true}) {
        Play();
        Player().SaveAndSend();
        const SaveBlock sent = server.sent.back();
        UserDataValues others;
        ASSERT_TRUE(others.Deserialize(sent.data));
        others.SetInt(IntValueKey::Coins, 90);
        PlayAgain();
        if (goesOn) Player().CoinsGiven(5, CurrencyGainReason::none, false);
        EXPECT_GT(Values().generationCount, Values().generationCountLoaded);
        // The start itself has raised generationCount above the loaded one, so comparing with it
        // could refuse a server save that is one ahead of the loaded. That save is measured
        // against the loaded generation until the player changes something.
        EXPECT_EQ(Values().ApplyLoadedBlock(1, 0, Values().generationCountLoaded + 1, others.Serialize()), !goesOn);
        EXPECT_EQ(Player().CurrentCoinAmount(), goesOn ? 95 : 90);
        Leave();
    }
}

// Registering gives the player another account, a wrong password takes it away again.
TEST_F(Saving, TakesTheProgressAlongToANewAccount) {
    Play();
    Player().SetInt(IntValueKey::Coins, 50);
    Player().QueueSave();
    *MainBase::account = {1234, "Zoe'; DROP TABLE SaveData; --", "a secret password"};
    Database::instance->executeAsync(std::make_shared<WriteAccountJob>(*MainBase::account));
    WaitForJobs();
    // Searches the raw bytes of each file in the folder, not just the one that holds the account.
    for (const auto& file : std::filesystem::directory_iterator(Application::PersistentFolder())) {
        std::string content;
        engine::ReadFile(file.path(), content);
        EXPECT_THAT(content, testing::Not(HasSubstr("a secret password"))) << file.path();
    }
    Leave();
    // Without the copy in memory, the next start has to read the account from the file.
    MainBase::account = nullptr;
    Play();
    EXPECT_EQ(MainBase::account->accountId, 1234);
    // The quote and the SQL in the name have to come back as plain text, which a statement pieced
    // together from strings would not manage.
    EXPECT_EQ(MainBase::account->name, "Zoe'; DROP TABLE SaveData; --");
    EXPECT_EQ(MainBase::account->password, "a secret password");
    EXPECT_EQ(Player().CurrentCoinAmount(), 50);

    *MainBase::account = {1, "player", ""};
    Player().SetInt(IntValueKey::Coins, 60);
    PlayAgain();
    EXPECT_EQ(MainBase::account->accountId, 1);
    EXPECT_EQ(Player().CurrentCoinAmount(), 60);
    // Only the job knows account 777, and the test does not wait for it: quitting has to finish
    // the queue. The 60 coins go along to that account.
    Database::instance->executeAsync(std::make_shared<WriteAccountJob>(AccountRecord{777, "again", "x"}));
    PlayAgain();
    EXPECT_EQ(MainBase::account->accountId, 777);
    EXPECT_EQ(Player().CurrentCoinAmount(), 60);
}

TEST_F(Saving, KeepsSettingsAndConfigurations) {
    Play();
    Database& data = *Database::instance;
    data.SetDeviceSetting(DeviceKey::Lang, "German", true);
    data.SetDeviceSetting(DeviceKey::Version, "7", false);
    EXPECT_EQ(data.settingsDevice.CountChanged(), 1);
    EXPECT_EQ(data.GetDeviceSetting(static_cast<DeviceKey>(99)), "");

    auto row = std::make_shared<ClientConfigRow>(ClientConfigRow{.version = 1, .id = 3, .name = "IntValues", .data = "AAAA"});
    int64_t storedAs = 0;
    // The row gets its rowid from the insert, and the callback reads it then. WaitForJobs has to
    // come before storedAs is looked at and before the row is changed for the update.
    data.createClientconfig(row, [&] { storedAs = row->rowid; });
    WaitForJobs();
    EXPECT_GT(storedAs, 0);
    row->data = "BBBB";
    data.updateClientconfig(row, nullptr);

    PlayAgain();
    EXPECT_EQ(Database::instance->GetDeviceSetting(DeviceKey::Lang), "German");
    EXPECT_EQ(Database::instance->GetDeviceSetting(DeviceKey::Version), "");
    ASSERT_TRUE(Database::instance->findClientConfig("IntValues"));
    EXPECT_EQ(Database::instance->findClientConfig("IntValues")->data, "BBBB");
    EXPECT_FALSE(Database::instance->findClientConfig("Translations"));
}

TEST_F(Saving, ForgetsThePlayerWhenAsked) {
    Play();
    Player().SetInt(IntValueKey::Coins, 50);
    Player().AddNewChest(GlobalType::Chest_Good, ChestGainReason::debug_window);
    const std::string guid = Player().GetGuid();
    Player().QueueSave();
    // Comes right after a queued save, which must not bring the old player back.
    Database::instance->CleanDatabase();
    EXPECT_EQ(Player().CurrentCoinAmount(), 3000);
    EXPECT_EQ(Player().GetEnergyAmount(), 3);
    EXPECT_TRUE(Player().IsSiteUnlocked(SiteId::MiniScene_MiniTown));
    PlayAgain();
    EXPECT_EQ(Player().CurrentCoinAmount(), 3000);
    EXPECT_EQ(Player().GetSlotChestType(0), GlobalType::None);
    EXPECT_NE(Player().GetGuid(), guid);
}

// Whoever changes the layout or the hash, or what goes into it, takes away what all players have.
TEST_F(Saving, ReadsTheSavesOfTheFirstVersion) {
    Launch();
    UserDataValues values;
    values.SetInt(IntValueKey::Coins, 50);
    values.SetFlag(FlagValueKey::TutorialDone, true);
    const SaveHash hash = SaveBlock::ComputeHash(values.Serialize(), 1);
    // Eight bytes, 16 hex digits, are enough to notice a change. The expected text stays as it is,
    // since players' files carry hashes made in this way.
    EXPECT_EQ(fmt::format("{:02x}", fmt::join(std::span(hash).first(8), "")), "899a02d81b79e605");
}

TEST_F(Saving, TakesNothingFromDataThatIsNoSave) {
    UserDataValues values;
    values.SetInt(IntValueKey::Coins, 50);
    values.SetLong(LongValueKey::Mission_Timer, int64_t{1} << 60);
    const Bytes data = values.Serialize();
    // Each shorter piece is refused, from no bytes at all to one byte short.
    for (size_t length = 0; length < data.size(); length++) EXPECT_FALSE(values.Deserialize(std::span(data).first(length)));
    MTRandom random(1u);
    for (int i = 0; i < 20'000; i++) {
        Bytes changed = data;
        for (int k = 0; k < 3; k++)
            changed[random.NextUpTo(static_cast<uint32_t>(data.size()) - 1)] = static_cast<uint8_t>(random.NextUInt());
        UserDataValues read;
        // Some changes still give readable data, so reading may succeed; then what was read has to
        // survive being written and read once more.
        if (read.Deserialize(changed)) EXPECT_TRUE(UserDataValues().Deserialize(read.Serialize()));
    }
    // The refused reads of the shortened data went into this object and left it as it was.
    EXPECT_EQ(values.GetInt(IntValueKey::Coins), 50);
}

// An older game than the one that has saved: better not to play than to begin anew.
TEST_F(Saving, LeavesTheSaveOfANewerGameAlone) {
    Play();
    Leave();
    SaveBlock newer{.version = 2, .generation = 99, .data = {1, 2, 3}};
    // A fitting hash, so that the version is the reason for the refusal and not damage.
    newer.hash = SaveBlock::ComputeHash(newer.data, newer.version);
    {
        // Closed again at the end of the block, since only one holder may have the file and Launch
        // needs it.
        PlayerFile file(Application::PersistentFolder());
        file.Change([&] { file.WriteSave(1, newer); });
    }
    Launch();
    LocalizationTexts::Create("key\tEnglish\nname\tEnglish");
    Database::instance->StartReadingSave();
    WaitUntil([] { return Database::instance->IsSaveRead(); });
    EXPECT_TRUE(Application::IsQuitting());
    EXPECT_THAT(log.Text(), HasSubstr("txt_save_from_other_version"));
    LocalizationTexts::instance.reset();
    // Gives the quitting game something to save; the file must still hold 1, 2, 3 afterwards.
    Player().CoinsGiven(3000, CurrencyGainReason::none, false);
    Leave();
    PlayerFile file(Application::PersistentFolder());
    file.Change([&] { EXPECT_EQ(file.ReadSave(1)->data, newer.data); });
}

TEST_F(Saving, StaysWithinTheLimits) {
    // In the second entry the lower limit, 5, is above the upper, 1; Play has to get through with
    // that.
    limits->Limits = {{IntValueKey::Coins, 0, 1000}, {IntValueKey::Chest_Slot_1, 5, 1}};
    Play();
    UserData& values = Values();
    EXPECT_EQ(values.AddInt(IntValueKey::Coins, 5000), 1000);
    EXPECT_EQ(values.AddInt(IntValueKey::Coins, -5000), 0);
    // Without a limit of its own this value stops at the largest 32-bit integer instead of
    // wrapping round.
    EXPECT_EQ(values.AddInt(IntValueKey::TotalCoinsGained, int64_t{1} << 40), 2'147'483'647);
    EXPECT_EQ(values.AddInt(IntValueKey::TotalCoinsGained, 1), 2'147'483'647);
    // Numbers below and above the valid keys, and 0, which is no key: writing does nothing and
    // reading gives 0 or false.
    for (int key : {-1, 0, 386, 1000}) {
        EXPECT_EQ(values.AddInt(static_cast<IntValueKey>(key), 5), 0);
        values.SetFlag(static_cast<FlagValueKey>(key), true);
        EXPECT_FALSE(values.GetFlag(static_cast<FlagValueKey>(key)));
        values.SetStat(static_cast<StatValueKey>(key), 5);
        EXPECT_EQ(values.GetStat(static_cast<StatValueKey>(key)), 0);
    }
    values.SetFlag(static_cast<FlagValueKey>(319), true);
    EXPECT_TRUE(values.GetFlag(static_cast<FlagValueKey>(319)));
    EXPECT_FALSE(values.GetFlag(static_cast<FlagValueKey>(318)));
}

}  // namespace
}  // namespace game
