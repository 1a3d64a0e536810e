/*
 * Keeps the player's progress in one SQLite file with a whole copy beside it, and puts a damaged
 * file right from what is left. Opening takes the lock, restores a missing file and checks the
 * tables, their seal and their generation against the copy; damage leads to Replace. Later work
 * goes through Change, which runs it in one transaction, seals the result and renews the copy, but
 * leaves the copy as it is until ReadSave has looked at the saves. What the player should know
 * gathers in news.
 */
#include "game/data/storage/PlayerFile.h"

#include <fcntl.h>
#include <fmt/ranges.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/platform/Application.h"
#include "game/config/enums/DeviceKey.h"
#include "game/config/enums/TextId.h"
#include "game/texts/FirstTexts.h"

namespace game {

namespace files = std::filesystem;
using engine::Log;

namespace {

constexpr int GoodSavesKept = 2;

// So that a power cut finds the file whole.
bool FlushToDisk(const std::string& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    bool isFlushed = file >= 0 && fsync(file) == 0;
    if (file >= 0) close(file);
    return isFlushed;
}

// Whoever brings a file from a backup may bring it write-protected.
void CopyForWriting(const std::string& from, const std::string& to) {
    // copy_file fails on an existing target and hands on the permissions of the source, so the
    // target goes first and the write permission is added last.
    files::remove(to);
    files::copy_file(from, to);
    files::permissions(to, files::perms::owner_write, files::perm_options::add);
}

// Who copies the file alone then has all of it, and who puts another one in its place gets no piece of this one into it.
void EmptyLog(SqlFile& file) {
    file.Run("PRAGMA wal_checkpoint(TRUNCATE)");
}

// The columns must come as generation, version, timestamp, data, hash, as the queries here select
// them.
SaveBlock ToSave(const SqlRows& row) {
    SaveBlock save{.version = static_cast<int>(row.Int(1)),
                   .timestamp = static_cast<int>(row.Int(2)),
                   .generation = static_cast<int>(row.Int(0)),
                   .data = row.Bytes(3)};
    // A hash of another length can't be right.
    if (Bytes hash = row.Bytes(4); hash.size() == save.hash.size()) std::ranges::copy(hash, save.hash.begin());
    return save;
}

// Counts up from 1 to the first name that is free: with damaged-1 and damaged-2 there, it gives
// damaged-3, so nothing kept earlier is overwritten.
std::string FreeName(const std::string& begin, const char* end = "") {
    int number = 1;
    while (files::exists(fmt::format("{}{}{}", begin, number, end))) number++;
    return fmt::format("{}{}{}", begin, number, end);
}

std::string CannotKeepProgress(const std::string& folder, const char* reason) {
    const std::string language = PlayerFile::LanguageIn(folder);
    return PlayerFile::IsDiskFull(folder) ? FirstTexts::DiskFull(language, folder)
                                          : FirstTexts::CannotKeepProgress(language, folder, reason);
}

}  // namespace

PlayerFile::PlayerFile(std::string usedFolder)
    : folder(std::move(usedFolder)),
      path(folder + "/player.db"),
      copyPath(folder + "/player-copy.db"),
      start(PlayerTables::MakeStart()) {
    Lock();
    try {
        OpenOrRestore();
    } catch (const std::exception& error) {
        // ~PlayerFile doesn't run when the constructor throws, so the file and then the lock are
        // closed here.
        tables.reset();
        close(lock);
        throw std::runtime_error(CannotKeepProgress(folder, error.what()));
    }
}

bool PlayerFile::IsDiskFull(const std::string& folder) {
    // This is 1 MiB. An error or a capacity of 0 says nothing about the room, so the disk then
    // counts as not full.
    constexpr uintmax_t Needed = 1 << 20;
    std::error_code error;
    const files::space_info space = files::space(folder, error);
    return !error && space.capacity > 0 && space.available < Needed;
}

// In the copy: the file itself may belong to another game.
std::string PlayerFile::LanguageIn(const std::string& folder) {
    try {
        SqlFile copy(folder + "/player-copy.db", SqlFile::Mode::OnlyRead);
        SqlRows chosen = copy.Ask("SELECT value FROM KeyValDevice WHERE key = ?", static_cast<int>(DeviceKey::Lang));
        return chosen.Next() ? chosen.Text(0) : "";
    } catch (const SqlError&) {
        return "";  // nothing is saved yet
    }
}

PlayerFile::~PlayerFile() {
    // The file is closed before the lock goes, or another game could open it while this one still
    // has it.
    tables.reset();
    if (lock >= 0) close(lock);
}

// ---------------------------------------------------------------------------------------------------- opening

void PlayerFile::Lock() {
    lock = open((folder + "/player.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (lock >= 0 && flock(lock, LOCK_EX | LOCK_NB) == 0) return;
    // errno is read at once, because close may change it. lock goes back to -1, so that EnsureOpen
    // tries again.
    const int reason = errno;
    if (lock >= 0) close(std::exchange(lock, -1));
    throw std::runtime_error(reason == EWOULDBLOCK ? FirstTexts::AlreadyRunning(LanguageIn(folder))
                                                   : CannotKeepProgress(folder, std::strerror(reason)));
}

// When somebody has taken the file away under the running game, all that is still written to it goes with it.
void PlayerFile::EnsureOpen() {
    // The lock file may have gone with the folder, so the lock is given up and taken anew as well.
    // With tables empty, OpenOrRestore then brings back the copy if there is one.
    if (tables && !files::exists(path)) {
        Log::Error("{} is gone", path);
        tables.reset();
        close(std::exchange(lock, -1));
    }
    if (lock < 0) {
        files::create_directories(folder);
        Lock();
    }
    if (!tables) OpenOrRestore();
}

void PlayerFile::Open() {
    // The new connection stays local until the checks have passed, so that tables doesn't get a
    // file that failed one.
    auto opened = std::make_unique<PlayerTables>(path);
    opened->Run("PRAGMA locking_mode = EXCLUSIVE");
    opened->Run("PRAGMA journal_mode = WAL");
    opened->Run("PRAGMA synchronous = FULL");
    opened->CheckWhole();
    SqlTransaction creation(*opened);
    opened->Create();
    // Some damage shows only when something is written.
    opened->Run("CREATE TABLE Trial (value INTEGER)");
    opened->Run("DROP TABLE Trial");
    creation.Commit();
    opened->CheckForms();
    EmptyLog(*opened);
    // Another game's copy has to be out of the way before the generations are compared. With the
    // file at 5 and a foreign copy at 9, the file would otherwise seem to have fallen behind and
    // be replaced by the other game.
    KeepOther(*opened);
    if (int64_t newest = opened->NewestGeneration(); newest < NewestGenerationOfCopy(newest))
        throw SqlError(SqlError::Damaged, "it has fallen behind its copy");
    // A broken seal alone is no reason to give up the newest save: without a good copy that has
    // it, the file is played on as it is.
    if (!opened->IsSealWhole() && HasCopyOf(*opened)) throw SqlError(SqlError::Damaged, "a value in it has changed by itself");
    tables = std::move(opened);
}

// The first save would write over what may be all that is left of another game.
void PlayerFile::KeepOther(PlayerTables& file) {
    if (!files::exists(copyPath) || file.NewestGeneration() == 0 || !file.IsSealWhole()) return;
    try {
        PlayerTables copy(copyPath, SqlFile::Mode::OnlyRead);
        if (copy.NewestGeneration() == 0 || !copy.IsSealWhole() || file.BelongsTogetherWith(copy)) return;
    } catch (const SqlError&) {
        return;  // a damaged copy is no other game
    }
    const std::string name = FreeName(folder + "/player-other-", ".db");
    files::rename(copyPath, name);
    Log::Error("{} and its copy hold two different games: the first is played, the other one is kept as {}", path, name);
    news.push_back(TextId::txt_other_save_kept);
}

int64_t PlayerFile::NewestGenerationOfCopy(int64_t newest) const {
    if (!files::exists(copyPath)) return 0;
    try {
        PlayerTables copy(copyPath, SqlFile::Mode::OnlyRead);
        copy.CheckWhole();
        copy.CheckForms();
        // When the file has a save of its own, a copy with a broken seal must not outvote it. With
        // no save in the file the seal is passed over, since the copy may hold the last one.
        if (newest > 0 && !copy.IsSealWhole()) throw SqlError(SqlError::Damaged, "a value in it has changed by itself");
        return copy.NewestGeneration();
    } catch (const SqlError& error) {
        if (newest == 0) throw;  // it may be all that there is
        Log::Error("can't read {}: {}", copyPath, error.what());
        return 0;
    }
}

// Whether the copy is good and has the newest save too, whatever number that has got by now.
bool PlayerFile::HasCopyOf(PlayerTables& file) const {
    if (!files::exists(copyPath)) return false;
    try {
        PlayerTables copy(copyPath, SqlFile::Mode::OnlyRead);
        if (!copy.IsSealWhole()) return false;
        SqlRows newest = copy.Ask("SELECT generation, hash FROM SaveData ORDER BY generation DESC");
        if (!newest.Next()) return file.NewestGeneration() == 0;
        const Bytes hash = newest.Bytes(1);
        // A save is missing in the copy when it has both a higher generation and another hash.
        // With 7 as the copy's newest, an 8 with the same hash is the same save, and an 8 with
        // another hash makes this false.
        return !file.Ask("SELECT 1 FROM SaveData WHERE generation > ? AND hash <> ?", newest.Int(0), std::span(hash)).Next();
    } catch (const SqlError&) {
        return false;
    }
}

void PlayerFile::OpenOrRestore() {
    if (!files::exists(path) && PrepareReplacement()) {
        // What was left of the old file beside it would end up in the new one.
        if (files::exists(path + "-wal")) SetAside(path + "-wal");
        files::rename(Replacement(), path);
    }
    if (files::exists(path) && access(path.c_str(), W_OK) != 0) {
        CopyForWriting(path, Replacement());
        files::rename(Replacement(), path);
    }
    try {
        Open();
    } catch (const SqlError& error) {
        if (!error.IsOfFile()) throw;
        Replace(error);
    }
}

// ---------------------------------------------------------------------------------------------------- replacing a damaged file

// Nothing is set aside before what takes its place has been read whole.
void PlayerFile::Replace(const SqlError& damage) {
    Log::Error("{} is damaged: {}", path, damage.what());
    tables.reset();
    const bool hasReplacement = PrepareReplacement();
    if (!hasReplacement && !damage.IsUnreadable()) throw damage;  // it may be read another time
    if (files::exists(path)) SetAside(path);
    if (hasReplacement) {
        files::rename(Replacement(), path);
    } else if (files::exists(copyPath)) {
        // The copy couldn't be used either. Left in its place, it could make the next Open fail,
        // as NewestGenerationOfCopy passes on errors when the file has no save. Set aside, it is
        // still searched by SalvageSave.
        SetAside(copyPath);
    }
    Open();
    hasReplacement || SalvageSave() ? Tell(TextId::txt_save_from_copy, "a copy of it goes on")
                                    : Tell(TextId::txt_save_lost, "there is no copy; it is kept in " + folder);
}

// From the copy, or else from the newest good file that was set aside. False when there is none.
bool PlayerFile::PrepareReplacement() const {
    return (files::exists(copyPath) && PrepareReplacement(copyPath)) ||
           std::ranges::any_of(FilesSetAside(), [this](const files::path& each) { return PrepareReplacement(each.string()); });
}

// The newest first.
std::vector<std::filesystem::path> PlayerFile::FilesSetAside() const {
    std::vector<files::path> kept;
    for (const auto& entry : files::directory_iterator(folder)) {
        const std::string name = entry.path().filename().string();
        // player.db.damaged-1 and player-copy.db.damaged-2 count. player.db-wal.damaged-1 is a log
        // that was set aside alone, and player.db.damaged-1-wal belongs to its database, so
        // neither of them does.
        if (name.starts_with("player") && name.find(".db.damaged-") != std::string::npos && !name.ends_with("-wal") &&
            !name.ends_with("-shm"))
            kept.push_back(entry.path());
    }
    std::ranges::sort(kept, std::greater(), [](const files::path& each) { return files::last_write_time(each); });
    return kept;
}

// Where every file is damaged, a save in one of them may still be good: it has a hash of its own.
bool PlayerFile::SalvageSave() {
    std::optional<SaveBlock> newest;
    for (const files::path& each : FilesSetAside()) {
        try {
            SqlFile damaged(each.string());
            SqlRows rows = damaged.Ask("SELECT generation, version, timestamp, data, hash FROM SaveData");
            while (rows.Next()) {
                SaveBlock save = ToSave(rows);
                // The highest generation wins, whatever account it is from, and goes to the
                // selected account below. Errors are caught per file, so what was found before one
                // remains.
                if (save.IsWhole() && (!newest || newest->generation < save.generation)) newest = std::move(save);
            }
        } catch (const SqlError& error) {
            Log::Error("{} has no further saves: {}", each.string(), error.what());
        }
    }
    if (!newest) return false;
    SqlTransaction transaction(*tables);
    WriteSave(SelectedAccount(), *newest);
    tables->Seal();
    transaction.Commit();
    return true;
}

bool PlayerFile::PrepareReplacement(const std::string& from) const {
    const std::string part = Replacement();
    for (const char* end : {"-wal", "-shm"}) files::remove(part + end);
    CopyForWriting(from, part);
    // The log may hold committed changes that aren't in the file yet. SQLite finds it by its name,
    // so it must be called like the new file plus -wal.
    if (files::exists(from + "-wal")) CopyForWriting(from + "-wal", part + "-wal");
    try {
        PlayerTables file(part);
        file.CheckWhole();
        file.CheckForms();
        file.Run("PRAGMA journal_mode = DELETE");  // all is in the one file now
    } catch (const SqlError& error) {
        if (!error.IsOfFile()) throw;
        Log::Error("{} can't take its place: {}", from, error.what());
        for (const char* end : {"", "-wal", "-shm"}) files::remove(part + end);
        return false;
    }
    // The contents must be on the disk before the caller renames the file, or a power cut could
    // leave the name with nothing whole behind it.
    if (!FlushToDisk(part)) throw std::runtime_error(std::strerror(errno));
    Log::Error("{} is restored from {}", path, from);
    return true;
}

void PlayerFile::SetAside(const std::string& damaged) {
    const std::string name = FreeName(damaged + ".damaged-");
    files::rename(damaged, name);
    // The log gets the new name of its database, so the two can still be read together, and a new
    // file at the old place doesn't pick it up.
    if (files::exists(damaged + "-wal")) files::rename(damaged + "-wal", name + "-wal");
    Log::Error("{} was kept as {}", damaged, name);
}

// ---------------------------------------------------------------------------------------------------- changes

void PlayerFile::WriteCopy() {
    std::string part = copyPath + ".part";
    try {
        EmptyLog(*tables);
        files::remove(part);
        // VACUUM INTO needs a target that doesn't exist yet. An older copy stays in place until
        // the rename puts the flushed one over it.
        tables->Run("VACUUM INTO ?", part);
        if (!FlushToDisk(part)) throw std::runtime_error(std::strerror(errno));
        files::rename(part, copyPath);
    } catch (const std::exception& error) {
        std::error_code ignored;
        files::remove(part, ignored);  // the next save may need its room
        auto* failure = dynamic_cast<const SqlError*>(&error);
        // Damage goes on to Change, which replaces the file. Other failures cost the copy alone,
        // as the change is already committed.
        if (failure && failure->IsDamage()) throw;
        Log::Error("can't copy {}: {}", path, error.what());
    }
}

void PlayerFile::Change(const std::function<void()>& work) {
    EnsureOpen();
    auto change = [&] {
        int64_t changes = tables->CountChanges();
        SqlTransaction transaction(*tables);
        work();
        // A batch that has only read leaves the seal alone. Otherwise the seal is renewed in the
        // same transaction, so that the values and the seal reach the file together.
        if (tables->CountChanges() != changes) {
            tables->NoteStart(start);
            tables->Seal();
        }
        transaction.Commit();
        // VACUUM can't run inside a transaction, so this follows the commit. Until ReadSave is
        // through, the copy may hold a good save that the file lacks, and must not be overwritten.
        if (saveWasRead && tables->CountChanges() != changes) WriteCopy();
    };
    try {
        change();
    } catch (const SqlError& error) {
        if (!error.IsDamage()) throw;
        // After the replacement the work runs once more, on the new tables; an error in this
        // second run goes to the caller.
        Replace(error);
        change();
    }
}

// ---------------------------------------------------------------------------------------------------- saves

std::vector<SaveBlock> PlayerFile::SavesIn(SqlFile& file, int64_t account) const {
    // The newest comes first and damaged ones are included; ReadSave and WriteSave rely on both.
    std::vector<SaveBlock> saves;
    SqlRows rows = file.Ask(
        "SELECT generation, version, timestamp, data, hash FROM SaveData WHERE account = ? ORDER BY generation DESC", account);
    while (rows.Next()) saves.push_back(ToSave(rows));
    return saves;
}

std::optional<SaveBlock> PlayerFile::ReadSave(int64_t account) {
    std::vector<SaveBlock> saves = SavesIn(*tables, account);
    bool isAnyDamaged = false;
    // Shows later whether something was lost. A damaged 7 behind a good 8 brings no message; a
    // damaged 9 with 8 as the best one left does.
    int newestDamaged = 0;
    for (const SaveBlock& save : saves) {
        if (save.IsWhole()) continue;
        isAnyDamaged = true;
        newestDamaged = std::max(newestDamaged, save.generation);
        std::string name = FreeName(fmt::format("{}/save-{}-{}.damaged-", folder, account, save.generation));
        Log::Error("the save {} of account {} is damaged, see {}", save.generation, account, name);
        // The row goes only once its bytes are in a file of their own.
        if (engine::WriteFile(name, {reinterpret_cast<const char*>(save.data.data()), save.data.size()}))
            tables->Run("DELETE FROM SaveData WHERE account = ? AND generation = ?", account, save.generation);
    }
    std::erase_if(saves, [](const SaveBlock& save) { return !save.IsWhole(); });
    std::optional<SaveBlock> newest;
    if (!saves.empty()) newest = saves.front();

    if (isAnyDamaged && files::exists(copyPath)) {
        try {
            SqlFile copy(copyPath, SqlFile::Mode::OnlyRead);
            for (const SaveBlock& save : SavesIn(copy, account)) {
                // The list starts with the newest, so after the first good one that is newer than
                // the file's, the rest are passed over. With 8 good in the file and 9 in the copy,
                // 9 is written back.
                if (!save.IsWhole() || (newest && newest->generation >= save.generation)) continue;
                Log::Error("the save {} of account {} is taken from {}", save.generation, account, copyPath);
                WriteSave(account, save);
                newest = save;
            }
        } catch (const SqlError& error) {
            // Out of reach for now, it may still hold the best save.
            if (!error.IsUnreadable()) throw;
            Log::Error("can't read {}: {}", copyPath, error.what());
        }
    }
    saveWasRead = true;
    // Behind a good one, or with the same one in the copy, nothing is lost.
    if (isAnyDamaged && (!newest || newest->generation < newestDamaged))
        newest ? Tell(TextId::txt_save_from_earlier, "the newest good save goes on")
               : Tell(TextId::txt_save_lost, "no save is good any more; they are kept in " + folder);
    return newest;
}

void PlayerFile::WriteSave(int64_t account, const SaveBlock& save) {
    tables->Run("INSERT OR REPLACE INTO SaveData (account, generation, version, timestamp, data, hash) VALUES (?, ?, ?, ?, ?, ?)",
                account, save.generation, save.version, save.timestamp, std::span(save.data), std::span(save.hash));
    // Goes from the newest down and deletes what lies behind two good saves. With 9 good, 8
    // damaged, 7 and 6 good, the 6 goes; the damaged 8 doesn't count.
    int good = 0;
    for (const SaveBlock& each : SavesIn(*tables, account)) {
        if (good == GoodSavesKept)
            tables->Run("DELETE FROM SaveData WHERE account = ? AND generation = ?", account, each.generation);
        else if (each.IsWhole())
            good++;
    }
    // The new save must be among the two newest good ones, or the loop above has deleted it and
    // this throws.
    SqlRows written = tables->Ask("SELECT 1 FROM SaveData WHERE account = ? AND generation = ?", account, save.generation);
    if (!written.Next()) throw SqlError(SqlError::Damaged, "a save can't be found again");
}

// A missing number, or one below 1, counts as 1. If 5 is selected but has no save, account 2 at
// generation 9 comes before account 3 at 4; with no saves at all it stays 5.
int64_t PlayerFile::SelectedAccount() {
    SqlRows found = tables->Ask("SELECT value FROM KeyValDevice WHERE key = ?", static_cast<int>(DeviceKey::SelectedAccount));
    const int64_t selected = found.Next() ? std::max<int64_t>(found.Int(0), 1) : 1;
    // One without a save is none: when the number is lost, whoever has saved last plays on.
    SqlRows last = tables->Ask("SELECT account FROM SaveData ORDER BY account = ? DESC, generation DESC", selected);
    return last.Next() ? last.Int(0) : selected;
}

void PlayerFile::SelectAccount(int64_t account) {
    int64_t before = SelectedAccount();
    if (before == account) return;
    // Without a save under the new number, SelectedAccount would go on giving the old one. The old
    // rows stay.
    tables->Run(
        "INSERT OR REPLACE INTO SaveData (account, generation, version, timestamp, data, hash) "
        "SELECT ?, generation, version, timestamp, data, hash FROM SaveData WHERE account = ?",
        account, before);
    tables->Run("INSERT OR REPLACE INTO KeyValDevice (key, value) VALUES (?, ?)", static_cast<int>(DeviceKey::SelectedAccount),
                std::to_string(account));
}

void PlayerFile::Empty() {
    tables->Empty();
    // The copy and the files set aside must go too, or a later opening could bring the player back
    // from them: an emptied file is at generation 0, behind a copy with a save.
    files::remove(copyPath);
    std::vector<files::path> kept;
    for (const auto& entry : files::directory_iterator(folder))
        if (const std::string name = entry.path().filename().string();
            name.find(".damaged-") != std::string::npos || name.starts_with("player-other-"))
            kept.push_back(entry.path());
    for (const files::path& each : kept) files::remove(each);
}

void PlayerFile::Tell(TextId text, const std::string& what) {
    Log::Error("the player's progress was damaged: {}", what);
    news.push_back(text);
}

}  // namespace game
