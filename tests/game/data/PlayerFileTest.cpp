/*
 * Checks that the newest good save of a player survives damage to its two files, player.db and
 * player-copy.db. A test mostly plays and closes the file, damages something on the disk, and then
 * opens it anew through LoadAnew, which gives the generation found and leaves the messages for the
 * player in news. Saves are read and written inside PlayerFile::Change, which undoes a failed
 * change and may run its function a second time on the restored file. Only one PlayerFile can be
 * open in a folder, so Play and LoadAnew each close their own at the end.
 */
#include "game/data/storage/PlayerFile.h"

#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>
#include <random>

#include "engine/core/Log.h"
#include "game/config/enums/TextId.h"
#include "tests/engine/platform/DataFolder.h"

namespace game {
namespace {

namespace files = std::filesystem;
using testing::HasSubstr;

// The data follow from the generation alone, so that LoadAnew can build the same block again and
// compare. Above 255 the byte starts again at 0, which happens on both sides alike.
SaveBlock MakeSave(int generation) {
    SaveBlock save{.version = 1, .timestamp = 1000 + generation, .generation = generation};
    save.data.assign(3000, static_cast<uint8_t>(generation));
    save.hash = SaveBlock::ComputeHash(save.data, save.version);
    return save;
}

// Files in memory, where the system has that: none of this needs a true disk, and hundreds of saves take their time on one.
struct FilesInMemory {
    FilesInMemory() {
        if (files::exists("/dev/shm")) setenv("TMPDIR", "/dev/shm", false);
    }
};

// FilesInMemory is a base so that TMPDIR is set before the member folder is made; bases are
// constructed before members.
class PlayerFileTest : FilesInMemory, public testing::Test {
protected:
    static void Save(PlayerFile& file, int generation, int64_t account = 1) {
        file.Change([&] { file.WriteSave(account, MakeSave(generation)); });
    }
    static std::optional<SaveBlock> Load(PlayerFile& file, int64_t account = 1) {
        std::optional<SaveBlock> save;
        file.Change([&] { save = file.ReadSave(account); });
        return save;
    }
    // The generation of what a new start of the game finds; 0 for nothing. Without an account, for the selected one.
    int LoadAnew(int64_t account = 0) {
        PlayerFile file(folder.path);
        if (account == 0) file.Change([&] { account = file.SelectedAccount(); });
        std::optional<SaveBlock> save = Load(file, account);
        if (save) {
            EXPECT_EQ(save->data, MakeSave(save->generation).data);
        }
        // Replaces the news of the start before, so a test sees only those of the last one.
        news = file.TakeNews();
        return save ? save->generation : 0;
    }
    // A game that has saved so often and was left.
    void Play(int from, int to, int64_t account = 1) {
        PlayerFile file(folder.path);
        Load(file);
        file.Change([&] { file.SelectAccount(account); });
        for (int i = from; i <= to; i++) Save(file, i, account);
    }
    void Overwrite(const std::string& name, size_t at, const std::string& bytes) const {
        // Opened with in and out together, the file keeps its length and the rest of its bytes.
        std::fstream file(folder.path + "/" + name, std::ios::in | std::ios::out | std::ios::binary);
        file.seekp(static_cast<std::streamoff>(at)).write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    }
    int CountFiles(std::string_view part) const {
        int count = 0;
        for (const auto& entry : files::directory_iterator(folder.path))
            count += entry.path().filename().string().find(part) != std::string::npos;
        return count;
    }

    engine::DataFolder folder;
    engine::LogCapture log;
    std::vector<TextId> news;
};

TEST_F(PlayerFileTest, KeepsTheLastTwoSavesOfEachAccount) {
    EXPECT_EQ(LoadAnew(), 0);
    EXPECT_THAT(news, testing::IsEmpty());
    {
        PlayerFile file(folder.path);
        Load(file);
        for (int i = 1; i <= 5; i++) Save(file, i);
        // A higher generation, but of another account: it may neither push out the saves 4 and 5
        // nor be taken for those of account 1.
        Save(file, 9, 2);
        file.Change([&] {
            SqlRows rows = file.Tables().Ask("SELECT count(*), min(generation) FROM SaveData WHERE account = ?", 1);
            ASSERT_TRUE(rows.Next());
            EXPECT_EQ(rows.Int(0), 2);
            EXPECT_EQ(rows.Int(1), 4);
        });
    }
    EXPECT_EQ(LoadAnew(), 5);
    EXPECT_EQ(LoadAnew(2), 9);
    EXPECT_EQ(LoadAnew(3), 0);
}

TEST_F(PlayerFileTest, AllOfAChangeHappensOrNothing) {
    PlayerFile file(folder.path);
    Load(file);
    Save(file, 1);
    EXPECT_THROW(file.Change([&] {
        // Written already when the exception comes, so save 1 is found later only if this is
        // rolled back.
        file.WriteSave(1, MakeSave(2));
        throw std::runtime_error("on the way");
    }),
                 std::runtime_error);
    EXPECT_EQ(Load(file)->generation, 1);
}

// Whatever happens to one of the files, the newest good save is there, and what was damaged is kept under another name.
TEST_F(PlayerFileTest, SurvivesDamage) {
    struct Case {
        const char* what;
        std::function<void()> damage;
        int found;         // of the saves 1 to 4
        const char* kept;  // part of the name of what is set aside; none when nothing was there
    };
    auto change = [this](const char* statement) {
        SqlFile file(folder.path + "/player.db");
        file.Run(statement);
    };
    // In all cases but the last at least one file stays whole, so save 4 must be found. Byte 18 of
    // an SQLite file holds the version needed to write to it; a number too high leaves the file
    // readable but not writable.
    const Case cases[] = {
        {"nothing", [] {}, 4, nullptr},
        {"the head of the file", [&] { Overwrite("player.db", 0, "no database at all"); }, 4, "player.db.damaged-1"},
        {"pages of the file", [&] { Overwrite("player.db", 4096, std::string(20'000, '#')); }, 4, "player.db.damaged-1"},
        {"half of the file", [&] { files::resize_file(folder.path + "/player.db", 10'000); }, 4, "player.db.damaged-1"},
        {"an empty file", [&] { files::resize_file(folder.path + "/player.db", 0); }, 4, "player.db.damaged-1"},
        {"no file", [&] { files::remove(folder.path + "/player.db"); }, 4, nullptr},
        {"the mark that it can be written", [&] { Overwrite("player.db", 18, "\x0a"); }, 4, "player.db.damaged-1"},
        {"an older file", [&] { change("DELETE FROM SaveData WHERE generation > 3"); }, 4, "player.db.damaged-1"},
        {"the copy", [&] { Overwrite("player-copy.db", 0, "no database at all"); }, 4, nullptr},
        {"no copy", [&] { files::remove(folder.path + "/player-copy.db"); }, 4, nullptr},
        {"the form of a table", [&] { change("ALTER TABLE SaveData RENAME COLUMN hash TO hush"); }, 4, "player.db.damaged-1"},
        {"a table that is gone",
         [&] {
             change("DROP TABLE SaveData");
             change("CREATE TABLE SaveData (account INTEGER)");
         },
         4, "player.db.damaged-1"},
        {"the data of the last save", [&] { change("UPDATE SaveData SET data = zeroblob(9) WHERE generation = 4"); }, 4,
         "save-7-4.damaged"},
        {"the hash of the last save", [&] { change("UPDATE SaveData SET hash = x'00' WHERE generation = 4"); }, 4,
         "player.db.damaged-1"},
        {"who plays", [&] { change("UPDATE KeyValDevice SET value = 3"); }, 4, "player.db.damaged-1"},
        {"whose the last save is", [&] { change("UPDATE SaveData SET account = 3 WHERE generation = 4"); }, 4,
         "player.db.damaged-1"},
        {"the last save in both files",
         [&] {
             change("UPDATE SaveData SET data = zeroblob(9) WHERE generation = 4");
             // Now no other file has save 4, and save 3 of the same account is the next best.
             files::remove(folder.path + "/player-copy.db");
         },
         3, "save-7-4.damaged"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        files::remove_all(folder.path);
        files::create_directory(folder.path);
        Play(1, 2);
        // Account 7 becomes the selected one, so 3 and 4 are its saves, and 1 and 2 belong to
        // account 1.
        Play(3, 4, 7);
        each.damage();
        EXPECT_EQ(LoadAnew(), each.found);
        if (each.kept) {
            // For a single bad save that the copy still has, the player is told nothing:
            // save-7-4.damaged with 4 found gives no news, with only 3 found it gives one. A whole
            // file set aside gives one as well.
            EXPECT_EQ(CountFiles(each.kept), 1);
            // With the same save in the copy, nothing is lost.
            EXPECT_EQ(news.size(), each.found < 4 || std::string_view(each.kept).starts_with("player") ? 1u : 0u);
            EXPECT_THAT(log.Text(), HasSubstr(each.kept));
        } else {
            EXPECT_EQ(CountFiles("damaged"), 0);
        }
        // Both files are whole again.
        Play(5, 5, 7);
        // Without player.db, save 5 can come only from the copy, which shows that the copy is
        // written again too.
        files::remove(folder.path + "/player.db");
        EXPECT_EQ(LoadAnew(), 5);
    }
}

// Single bytes turn bad in one of the files: anywhere, and in its head, which decides how all of it is read.
TEST_F(PlayerFileTest, SurvivesAnyBadByte) {
    Play(1, 4);
    const std::string good = folder.path + "/player.db", copy = folder.path + "/player-copy.db", kept = folder.path + "/kept";
    // An unharmed player.db, from which both files are put back after each round.
    files::copy_file(good, kept);
    std::minstd_rand random(1);
    std::vector<files::path> spoilt;
    for (int round = 0; round < 600; round++) {
        SCOPED_TRACE(round);
        const std::string name = round % 3 == 2 ? "player-copy.db" : "player.db";
        // Round 8, for instance: 8 % 3 is 2, so the copy is hit, with 1 + 8 % 7 = 2 bytes, and as
        // 8 is even both land in the first 100 bytes, the head of an SQLite file. Odd rounds hit
        // any place.
        for (int bytes = 1 + round % 7; bytes > 0; bytes--)
            Overwrite(name, random() % (round % 2 == 0 ? 100 : files::file_size(kept)),
                      std::string(1, static_cast<char>(random())));
        ASSERT_EQ(LoadAnew(), 4);
        for (const auto& entry : files::directory_iterator(folder.path))
            if (entry.path().filename().string().find("damaged") != std::string::npos) spoilt.push_back(entry.path());
        for (const files::path& each : std::exchange(spoilt, {})) files::remove(each);
        for (const std::string& file : {good, copy}) files::copy_file(kept, file, files::copy_options::overwrite_existing);
    }
}

// What lies behind the newest save is only a reserve.
TEST_F(PlayerFileTest, SaysNothingOfAnOldSaveThatIsDamaged) {
    Play(1, 4);
    SqlFile(folder.path + "/player.db").Run("UPDATE SaveData SET data = zeroblob(9) WHERE generation = 3");
    EXPECT_EQ(LoadAnew(), 4);
    EXPECT_THAT(news, testing::IsEmpty());
}

TEST_F(PlayerFileTest, CanWriteToWhatItRestores) {
    Play(1, 4);
    const files::perms onlyRead = files::perms::owner_read;
    files::permissions(folder.path + "/player-copy.db", onlyRead);
    Overwrite("player.db", 0, "no database at all");
    EXPECT_EQ(LoadAnew(), 4);
    EXPECT_NE(files::status(folder.path + "/player.db").permissions(), onlyRead);
}

// A good file that was once set aside is better than nothing.
TEST_F(PlayerFileTest, TakesUpWhatWasSetAside) {
    Play(1, 4);
    files::copy_file(folder.path + "/player.db", folder.path + "/player.db.damaged-1");
    for (const char* name : {"player.db", "player-copy.db"}) Overwrite(name, 0, "no database at all");
    EXPECT_EQ(LoadAnew(), 4);
}

TEST_F(PlayerFileTest, FindsGoodSavesInFilesThatAreDamagedElsewhere) {
    Play(1, 4, 7);
    for (const char* name : {"/player.db", "/player-copy.db"}) {
        SqlFile file(folder.path + name);
        // SQLite counts pages from 1, so with pages of 4096 bytes a table with root page 3 begins
        // at (3 - 1) * 4096 = 8192. Only this table is overwritten in both files; the saves stay
        // readable.
        SqlRows place = file.Ask("SELECT rootpage FROM sqlite_master WHERE name = 'KeyValDevice'");
        ASSERT_TRUE(place.Next());
        Overwrite(name, static_cast<size_t>(place.Int(0) - 1) * 4096, std::string(4096, '#'));
    }
    // Who was playing stood in the lost table, yet the saves of account 7 must be found without
    // naming it.
    EXPECT_EQ(LoadAnew(), 4);
    EXPECT_THAT(news, testing::ElementsAre(TextId::txt_save_from_copy));
    EXPECT_EQ(LoadAnew(), 4);
}

TEST_F(PlayerFileTest, SaysSoWhenNothingGoodIsLeft) {
    Play(1, 4);
    Overwrite("player.db", 0, "no database at all");
    Overwrite("player-copy.db", 0, "no database at all");
    EXPECT_EQ(LoadAnew(), 0);
    EXPECT_EQ(CountFiles("player.db.damaged"), 1);
    EXPECT_EQ(CountFiles("player-copy.db.damaged"), 1);
    EXPECT_THAT(news, testing::ElementsAre(TextId::txt_save_lost));

    Play(5, 6);
    // With the copy gone, only player.db is left, and its two saves no longer fit their hash. Each
    // is set aside by itself, which makes two files for account 1.
    files::remove(folder.path + "/player-copy.db");
    SqlFile(folder.path + "/player.db").Run("UPDATE SaveData SET hash = x'00'");
    EXPECT_EQ(LoadAnew(), 0);
    EXPECT_EQ(CountFiles("save-1-"), 2);
    EXPECT_THAT(news, testing::ElementsAre(TextId::txt_save_lost));
}

// Somebody copies a file from another computer over the one that was here.
TEST_F(PlayerFileTest, PlaysWhatWasCopiedHereAndKeepsTheOther) {
    const std::string file = folder.path + "/player.db", copy = folder.path + "/player-copy.db", away = folder.path + "/away",
                      other = folder.path + "/player-other-1.db";
    // Makes a file look like one from an old version: no rows with negative keys, and
    // user_version, a number that SQLite leaves to the application, at 0.
    auto forgetHistory = [](const std::string& each) {
        SqlFile old(each);
        old.Run("DELETE FROM KeyValDevice WHERE key < 0");
        old.Run("PRAGMA user_version = 0");
    };
    struct Case {
        const char* what;
        std::function<void()> prepare;  // the saves from elsewhere end with 4, those from here with another one
        int kept;                       // the last save of what was here; 0: it is the same game
    };
    const Case cases[] = {
        {"newer", [&] { Play(1, 2); }, 2},
        {"older", [&] { Play(1, 9); }, 9},
        {"from an old version of the game",
         [&] {
             Play(7, 9);
             forgetHistory(away);
         },
         9},
        {"both went on from the same save",
         [&] {
             // Both sides start from save 4. Here 5 and 6 follow; then the file from elsewhere
             // gets a new save 4 of its own, and 7 is added here. So neither is an earlier state
             // of the other, though 4 is less than 7.
             files::copy_file(away, file);
             Play(5, 6);
             files::rename(file, folder.path + "/here");
             // The copy has to go at each change of sides, or the next start would meet the copy
             // of the other game.
             files::remove(copy);
             files::rename(away, file);
             Play(4, 4);
             files::rename(file, away);
             files::remove(copy);
             files::rename(folder.path + "/here", file);
             Play(7, 7);
         },
         7},
        {"taken along while the game was still open",
         [&] {
             const std::string taken = folder.path + "/taken", here = folder.path + "/here";
             {
                 PlayerFile open(folder.path);
                 Load(open);
                 Save(open, 2);
                 // Copied between save 2 and save 9 while the game is open, so both sides share
                 // only the past up to 2.
                 files::copy_file(file, taken);
                 Save(open, 9);
             }
             files::rename(copy, here);
             files::rename(taken, file);
             Play(3, 4);
             files::rename(file, away);
             files::rename(here, copy);
         },
         9},
        {"an earlier state of the same game",
         [&] {
             // Here the saves 5 to 9 continue the very file that comes back, so that file is no
             // other game and nothing has to be kept.
             files::copy_file(away, file);
             Play(5, 9);
         },
         0},
        {"no other game",
         [&] {
             files::copy_file(away, copy);
             forgetHistory(copy);
         },
         0},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        files::remove_all(folder.path);
        files::create_directory(folder.path);
        Play(1, 4);
        files::rename(file, away);
        files::remove(copy);
        each.prepare();
        // Only player.db is replaced. The copy still holds the game from here, and that is where
        // player-other-1.db can come from.
        files::rename(away, file);
        if (each.kept == 0) {
            EXPECT_GE(LoadAnew(), 4);
            EXPECT_FALSE(files::exists(other));
            continue;
        }
        EXPECT_EQ(LoadAnew(), 4);
        EXPECT_THAT(news, testing::ElementsAre(TextId::txt_other_save_kept));
        EXPECT_EQ(LoadAnew(), 4);
        EXPECT_THAT(news, testing::IsEmpty());
        EXPECT_EQ(CountFiles("damaged"), 0);
        // And back again.
        Play(5, 5);
        // This frees the name of the kept file again, and the game that was played until now takes
        // it.
        files::rename(other, file);
        EXPECT_EQ(LoadAnew(), each.kept);
        EXPECT_TRUE(files::exists(other));
    }
}

// What is still in a log beside it would be written into whatever takes the file's place.
TEST_F(PlayerFileTest, IsWholeInOneFileWhileTheGameRuns) {
    PlayerFile file(folder.path);
    for (int generation = 0; generation < 3; generation++) {
        if (generation == 1) Load(file);
        if (generation > 0) Save(file, generation);
        EXPECT_EQ(files::file_size(folder.path + "/player.db-wal"), 0u);
    }
}

// The file turns bad under the running game.
TEST_F(PlayerFileTest, GoesOnWithTheCopyWhenTheFileBreaksMeanwhile) {
    PlayerFile file(folder.path);
    Load(file);
    Save(file, 1);
    int runs = 0;
    file.Change([&] {
        file.WriteSave(1, MakeSave(2));
        // Only the first run fails. Change puts the copy in the place of the damaged file and
        // calls this again, so a function given to it must bear being run twice.
        if (++runs == 1) throw SqlError(SqlError::Damaged, "a page can't be read");
    });
    EXPECT_EQ(runs, 2);
    EXPECT_EQ(Load(file)->generation, 2);
    EXPECT_EQ(CountFiles("player.db.damaged-1"), 1);
}

// Nothing can take its place either: it stays, and the next change tries again.
TEST_F(PlayerFileTest, FindsItsWayBackWhenTheCopyIsOutOfReachForAWhile) {
    PlayerFile file(folder.path);
    Load(file);
    Save(file, 1);
    auto breakOnce = [&, isBroken = false]() mutable {
        if (!std::exchange(isBroken, true)) throw SqlError(SqlError::Damaged, "a page can't be read");
        file.WriteSave(1, MakeSave(2));
    };
    // A folder with something in it, so that it can't just be removed or written over like a file.
    files::create_directories(folder.path + "/player.db.part/taken");  // where the copy would be prepared
    EXPECT_THROW(file.Change(breakOnce), std::exception);
    EXPECT_EQ(CountFiles("damaged"), 0);
    Save(file, 2);
    EXPECT_EQ(Load(file)->generation, 2);
    // Save 1 is there beside 2, so it is the old file that went on and not a new one.
    file.Change([&] { EXPECT_EQ(file.Tables().Ask("SELECT * FROM SaveData WHERE generation = 1").Next(), true); });
}

// Somebody tidies up while the game runs: the next save brings all back.
TEST_F(PlayerFileTest, SurvivesTheLossOfTheFilesMeanwhile) {
    PlayerFile file(folder.path);
    Load(file);
    Save(file, 1);
    // On Linux the open file lives on without a name, so a save into it would seem to succeed and
    // be gone with the process. Save 2 must therefore notice the loss.
    files::remove(folder.path + "/player.db");
    Save(file, 2);
    file.Change([&] { EXPECT_TRUE(file.Tables().Ask("SELECT * FROM SaveData WHERE generation = 1").Next()); });
    files::remove_all(folder.path);
    Save(file, 3);
    EXPECT_THROW(PlayerFile(folder.path), std::runtime_error);  // still only one
    EXPECT_EQ(Load(file)->generation, 3);
    EXPECT_TRUE(files::exists(folder.path + "/player-copy.db"));
}

// Better not to play than to begin anew and write over the only good save.
TEST_F(PlayerFileTest, WaitsForACopyThatIsOutOfReach) {
    const std::string copy = folder.path + "/player-copy.db", elsewhere = folder.path + "/elsewhere";
    for (const char* damage : {"UPDATE SaveData SET hash = x'00'", "DELETE FROM SaveData"}) {
        SCOPED_TRACE(damage);
        files::remove_all(folder.path);
        files::create_directory(folder.path);
        Play(1, 4);
        SqlFile(folder.path + "/player.db").Run(damage);
        files::rename(copy, elsewhere);
        // A folder in its place: the name exists, but can't be read as a file, unlike a copy that
        // is missing.
        files::create_directory(copy);
        EXPECT_THROW(LoadAnew(), std::runtime_error);
        files::remove(copy);
        files::rename(elsewhere, copy);
        EXPECT_EQ(LoadAnew(), 4);
    }
}

TEST_F(PlayerFileTest, OnlyOneCopyOfTheGameUsesIt) {
    {
        PlayerFile first(folder.path);
        Load(first);
        Save(first, 1);
        try {
            PlayerFile second(folder.path);
            ADD_FAILURE() << "the second one has opened the file";
        } catch (const std::runtime_error& error) {
            EXPECT_THAT(error.what(), HasSubstr("already running"));
        }
        Save(first, 2);
    }
    EXPECT_EQ(LoadAnew(), 2);
}

// Not even root may write there.
TEST_F(PlayerFileTest, ReportsAFolderThatItCanNotWriteTo) {
    try {
        PlayerFile file("/proc/self");
        ADD_FAILURE() << "there is no such place";
    } catch (const std::runtime_error& error) {
        EXPECT_THAT(error.what(), HasSubstr("can’t be kept in /proc/self"));
    }
}

TEST_F(PlayerFileTest, LosesNothingWhenTheDiskIsFull) {
    PlayerFile file(folder.path);
    Load(file);
    Save(file, 1);

    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    // A write beyond the limit sends SIGXFSZ, which would end the process; when that is ignored,
    // the write fails with an error instead, much as on a full disk.
    auto* signalBefore = std::signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit is lowered, so that the process may raise it again below.
    rlimit full{.rlim_cur = 1, .rlim_max = before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    EXPECT_THROW(Save(file, 2), SqlError);
    EXPECT_THROW(Save(file, 3), SqlError);
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, signalBefore);

    EXPECT_EQ(Load(file)->generation, 1);
    Save(file, 4);
    EXPECT_EQ(Load(file)->generation, 4);
    // A full disk is not damage, so no file is set aside.
    EXPECT_EQ(CountFiles("damaged"), 0);
}

// A small process does nothing but save, and tells each save that it has confirmed, until it is killed.
TEST_F(PlayerFileTest, SurvivesAKillAtAnyMoment) {
    constexpr int Kills = 220;
    std::minstd_rand random(1);
    int last = 0;
    for (int kill = 0; kill < Kills; kill++) {
        int confirmed[2];
        ASSERT_EQ(pipe(confirmed), 0);
        pid_t child = fork();
        if (child == 0) {
            PlayerFile file(folder.path);
            std::optional<SaveBlock> save = Load(file);
            for (int generation = save ? save->generation : 0;;) {
                Save(file, ++generation);
                // Told only after Save has returned, so each number that the parent reads stands
                // for a confirmed save. _exit skips the destructors of the objects that the fork
                // has doubled.
                if (write(confirmed[1], &generation, sizeof generation) < 0) _exit(1);
            }
        }
        // Otherwise the reading loop below would wait for ever, since a pipe ends only when all
        // its writing ends are closed.
        close(confirmed[1]);
        // Half of them are killed at any moment of their start, the others while they save.
        if (kill % 2 == 1) ASSERT_EQ(read(confirmed[0], &last, sizeof last), static_cast<ssize_t>(sizeof last));
        usleep(random() % 20'000);
        ::kill(child, SIGKILL);
        // Until the child is really gone it may still hold the file, and LoadAnew would be
        // refused.
        waitpid(child, nullptr, 0);
        // Whatever was confirmed before the kill still lies in the pipe; the last number counts.
        // With nothing in it, last stays as it was.
        for (int generation; read(confirmed[0], &generation, sizeof generation) > 0;) last = generation;
        close(confirmed[0]);

        const int found = LoadAnew();
        // A kill between the end of a save and its message leaves one more than was confirmed:
        // with 41 confirmed, 41 and 42 are right, 40 and 43 are not.
        ASSERT_GE(found, last);
        ASSERT_LE(found, last + 1);
        last = found;
    }
    EXPECT_GT(last, Kills / 2);  // it did save
    EXPECT_EQ(CountFiles("damaged"), 0);
    EXPECT_EQ(log.Count("damaged"), 0);
}

}  // namespace
}  // namespace game
