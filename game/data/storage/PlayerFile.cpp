#include "game/data/storage/PlayerFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>

#include "engine/core/Hash.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Application.h"
#include "game/config/enums/DeviceKey.h"
#include "game/texts/FirstTexts.h"

namespace game {

namespace files = std::filesystem;
using engine::Log;

namespace {

constexpr int GoodSavesKept = 2;

constexpr const char* Schema[] = {
    "CREATE TABLE IF NOT EXISTS KeyValDevice (key INTEGER PRIMARY KEY, value TEXT NOT NULL)",
    "CREATE TABLE IF NOT EXISTS KeyValUser (key INTEGER PRIMARY KEY, value TEXT NOT NULL)",
    "CREATE TABLE IF NOT EXISTS Accounts (id INTEGER PRIMARY KEY, name TEXT NOT NULL, password TEXT NOT NULL)",
    "CREATE TABLE IF NOT EXISTS ClientConfig (rowid INTEGER PRIMARY KEY, version INTEGER NOT NULL, id INTEGER NOT NULL, "
    "name TEXT NOT NULL UNIQUE, data TEXT NOT NULL)",
    "CREATE TABLE IF NOT EXISTS SaveData (account INTEGER, generation INTEGER, version INTEGER NOT NULL, "
    "timestamp INTEGER NOT NULL, data BLOB NOT NULL, hash BLOB NOT NULL, PRIMARY KEY (account, generation)) WITHOUT ROWID",
};

constexpr const char* Drops[] = {
    "DROP TABLE IF EXISTS KeyValDevice", "DROP TABLE IF EXISTS KeyValUser", "DROP TABLE IF EXISTS Accounts",
    "DROP TABLE IF EXISTS ClientConfig", "DROP TABLE IF EXISTS SaveData",
};

// So that a power cut finds the file whole.
bool FlushToDisk(const std::string& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    bool isFlushed = file >= 0 && fsync(file) == 0;
    if (file >= 0) close(file);
    return isFlushed;
}

// Whoever brings a file from a backup may bring it write-protected.
void CopyForWriting(const std::string& from, const std::string& to) {
    files::remove(to);
    files::copy_file(from, to);
    files::permissions(to, files::perms::owner_write, files::perm_options::add);
}

// Each must be answered, and each of the tables be whole in all its rows.
constexpr const char* Forms[] = {
    "SELECT key, value FROM KeyValDevice",
    "SELECT key, value FROM KeyValUser",
    "SELECT id, name, password FROM Accounts",
    "SELECT rowid, version, id, name, data FROM ClientConfig",
    "SELECT account, generation, version, timestamp, data, hash FROM SaveData",
};

void CheckWhole(SqlFile& file) {
    if (SqlRows check = file.Ask("PRAGMA integrity_check(1)"); check.Next() && check.Text(0) != "ok")
        throw SqlError(SqlError::Damaged, check.Text(0));
}

void CheckForms(SqlFile& file) {
    for (const char* form : Forms) file.Ask(form);
}

// All values but the saves' data, which has hashes of its own.
constexpr const char* Contents[] = {
    "SELECT quote(key) || quote(value) FROM KeyValDevice ORDER BY key",
    "SELECT quote(key) || quote(value) FROM KeyValUser ORDER BY key",
    "SELECT quote(id) || quote(name) || quote(password) FROM Accounts ORDER BY id",
    "SELECT quote(version) || ',' || quote(id) || quote(name) || quote(data) FROM ClientConfig ORDER BY name",
    "SELECT quote(account) || ',' || quote(generation) || quote(hash) FROM SaveData ORDER BY account, generation",
};

// SQLite sees no damage in a bad bit within a value, such as the number of the player's account.
int ComputeSeal(SqlFile& file) {
    std::string values;
    for (const char* content : Contents)
        for (SqlRows rows = file.Ask(content); rows.Next();) values += rows.Text(0) + "\n";
    int seal = 0;
    std::memcpy(&seal, engine::Sha512(engine::BytesOf(values)).data(), sizeof seal);
    return seal == 0 ? 1 : seal;
}

void Seal(SqlFile& file) {
    file.Run(fmt::format("PRAGMA user_version = {}", ComputeSeal(file)).c_str());
}

// A file that was made before there were seals has 0.
bool IsSealWhole(SqlFile& file) {
    SqlRows stored = file.Ask("PRAGMA user_version");
    return stored.Next() && (stored.Int(0) == 0 || stored.Int(0) == ComputeSeal(file));
}

// Who copies the file alone then has all of it, and who puts another one in its place gets no piece of this one into it.
void EmptyLog(SqlFile& file) {
    file.Run("PRAGMA wal_checkpoint(TRUNCATE)");
}

void CreateTables(SqlFile& file) {
    for (const char* table : Schema) file.Run(table);
}

// Saves are numbered on and on, whoever plays. 0 without any.
int64_t NewestGeneration(SqlFile& file) {
    SqlRows newest = file.Ask("SELECT max(generation) FROM SaveData");
    return newest.Next() ? newest.Int(0) : 0;
}

SaveBlock ToSave(const SqlRows& row) {
    SaveBlock save{.version = static_cast<int>(row.Int(1)),
                   .timestamp = static_cast<int>(row.Int(2)),
                   .generation = static_cast<int>(row.Int(0)),
                   .data = row.Bytes(3)};
    // A hash of another length can't be right.
    if (Bytes hash = row.Bytes(4); hash.size() == save.hash.size()) std::ranges::copy(hash, save.hash.begin());
    return save;
}

std::string FreeName(const std::string& begin, const char* end = "") {
    int number = 1;
    while (files::exists(fmt::format("{}{}{}", begin, number, end))) number++;
    return fmt::format("{}{}{}", begin, number, end);
}

// ---- the history of a file: the starts of the game that have written to it, the last one at the end. Of each a random number
// and the newest save that it has left: "c0869dc9:8 51f0a3b2:13"

constexpr int HistoryKey = -1;  // beside the DeviceKeys
constexpr size_t StartsKept = 500;

std::string MakeStart() {
    std::array<uint8_t, 4> bytes;
    engine::FillSecurely(bytes);
    return fmt::format("{:02x}{:02x}{:02x}{:02x}:", bytes[0], bytes[1], bytes[2], bytes[3]);
}

std::string HistoryOf(SqlFile& file) {
    SqlRows found = file.Ask("SELECT value FROM KeyValDevice WHERE key = ?", HistoryKey);
    return found.Next() ? found.Text(0) : "";
}

// Whether the later one has all that the earlier one ends with.
bool LeadsTo(const std::string& earlier, const std::string& later) {
    auto newestSave = [](std::string_view start) { return std::atoll(start.data() + start.find(':') + 1); };
    const std::string_view last = engine::Split(earlier, ' ').back();
    return std::ranges::any_of(engine::Split(later, ' '), [&](std::string_view start) {
        return start.starts_with(last.substr(0, last.find(':') + 1)) && newestSave(start) >= newestSave(last);
    });
}

// Whether one of them is an earlier state of the other.
bool BelongTogether(SqlFile& one, SqlFile& other) {
    const std::string history = HistoryOf(one), otherHistory = HistoryOf(other);
    if (!history.empty() && !otherHistory.empty()) return LeadsTo(history, otherHistory) || LeadsTo(otherHistory, history);
    // Files that were made before there were histories have a save in common.
    for (SqlRows saves = one.Ask("SELECT hash FROM SaveData"); saves.Next();)
        if (other.Ask("SELECT 1 FROM SaveData WHERE hash = ?", std::span<const uint8_t>(saves.Bytes(0))).Next()) return true;
    return false;
}

std::string CannotKeepProgress(const std::string& folder, const char* reason) {
    const std::string language = PlayerFile::LanguageIn(folder);
    return PlayerFile::IsDiskFull(folder) ? FirstTexts::DiskFull(language, folder)
                                          : FirstTexts::CannotKeepProgress(language, folder, reason);
}

}  // namespace

PlayerFile::PlayerFile(std::string usedFolder)
    : folder(std::move(usedFolder)), path(folder + "/player.db"), copyPath(folder + "/player-copy.db"), start(MakeStart()) {
    Lock();
    try {
        OpenOrRestore();
    } catch (const std::exception& error) {
        tables.reset();
        close(lock);
        throw std::runtime_error(CannotKeepProgress(folder, error.what()));
    }
}

bool PlayerFile::IsDiskFull(const std::string& folder) {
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
    tables.reset();
    if (lock >= 0) close(lock);
}

void PlayerFile::Lock() {
    lock = open((folder + "/player.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (lock >= 0 && flock(lock, LOCK_EX | LOCK_NB) == 0) return;
    const int reason = errno;
    if (lock >= 0) close(std::exchange(lock, -1));
    throw std::runtime_error(reason == EWOULDBLOCK ? FirstTexts::AlreadyRunning(LanguageIn(folder))
                                                   : CannotKeepProgress(folder, std::strerror(reason)));
}

// When somebody has taken the file away under the running game, all that is still written to it goes with it.
void PlayerFile::EnsureOpen() {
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
    auto opened = std::make_unique<SqlFile>(path);
    opened->Run("PRAGMA locking_mode = EXCLUSIVE");
    opened->Run("PRAGMA journal_mode = WAL");
    opened->Run("PRAGMA synchronous = FULL");
    CheckWhole(*opened);
    SqlTransaction creation(*opened);
    CreateTables(*opened);
    // Some damage shows only when something is written.
    opened->Run("CREATE TABLE Trial (value INTEGER)");
    opened->Run("DROP TABLE Trial");
    creation.Commit();
    CheckForms(*opened);
    EmptyLog(*opened);
    KeepOther(*opened);
    if (int64_t newest = NewestGeneration(*opened); newest < NewestGenerationOfCopy(newest))
        throw SqlError(SqlError::Damaged, "it has fallen behind its copy");
    if (!IsSealWhole(*opened) && HasCopyOf(*opened)) throw SqlError(SqlError::Damaged, "a value in it has changed by itself");
    tables = std::move(opened);
}

// The first save would write over what may be all that is left of another game.
void PlayerFile::KeepOther(SqlFile& file) {
    if (!files::exists(copyPath) || NewestGeneration(file) == 0 || !IsSealWhole(file)) return;
    try {
        SqlFile copy(copyPath, SqlFile::Mode::OnlyRead);
        if (NewestGeneration(copy) == 0 || !IsSealWhole(copy) || BelongTogether(file, copy)) return;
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
        SqlFile copy(copyPath, SqlFile::Mode::OnlyRead);
        CheckWhole(copy);
        CheckForms(copy);
        if (newest > 0 && !IsSealWhole(copy)) throw SqlError(SqlError::Damaged, "a value in it has changed by itself");
        return NewestGeneration(copy);
    } catch (const SqlError& error) {
        if (newest == 0) throw;  // it may be all that there is
        Log::Error("can't read {}: {}", copyPath, error.what());
        return 0;
    }
}

// Whether the copy is good and has the newest save too, whatever number that has got by now.
bool PlayerFile::HasCopyOf(SqlFile& file) const {
    if (!files::exists(copyPath)) return false;
    try {
        SqlFile copy(copyPath, SqlFile::Mode::OnlyRead);
        if (!IsSealWhole(copy)) return false;
        SqlRows newest = copy.Ask("SELECT generation, hash FROM SaveData ORDER BY generation DESC");
        if (!newest.Next()) return NewestGeneration(file) == 0;
        const Bytes hash = newest.Bytes(1);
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
                if (save.IsWhole() && (!newest || newest->generation < save.generation)) newest = std::move(save);
            }
        } catch (const SqlError& error) {
            Log::Error("{} has no further saves: {}", each.string(), error.what());
        }
    }
    if (!newest) return false;
    SqlTransaction transaction(*tables);
    WriteSave(SelectedAccount(), *newest);
    Seal(*tables);
    transaction.Commit();
    return true;
}

bool PlayerFile::PrepareReplacement(const std::string& from) const {
    const std::string part = Replacement();
    for (const char* end : {"-wal", "-shm"}) files::remove(part + end);
    CopyForWriting(from, part);
    if (files::exists(from + "-wal")) CopyForWriting(from + "-wal", part + "-wal");
    try {
        SqlFile file(part);
        CheckWhole(file);
        CheckForms(file);
        file.Run("PRAGMA journal_mode = DELETE");  // all is in the one file now
    } catch (const SqlError& error) {
        if (!error.IsOfFile()) throw;
        Log::Error("{} can't take its place: {}", from, error.what());
        for (const char* end : {"", "-wal", "-shm"}) files::remove(part + end);
        return false;
    }
    if (!FlushToDisk(part)) throw std::runtime_error(std::strerror(errno));
    Log::Error("{} is restored from {}", path, from);
    return true;
}

void PlayerFile::SetAside(const std::string& damaged) {
    const std::string name = FreeName(damaged + ".damaged-");
    files::rename(damaged, name);
    if (files::exists(damaged + "-wal")) files::rename(damaged + "-wal", name + "-wal");
    Log::Error("{} was kept as {}", damaged, name);
}

void PlayerFile::NoteStart() {
    const std::string before = HistoryOf(*tables), now = start + std::to_string(NewestGeneration(*tables));
    std::vector<std::string_view> starts = engine::Split(before, ' ');
    if (before.empty() || starts.back().starts_with(start)) starts.pop_back();
    if (starts.size() == StartsKept) starts.erase(starts.begin());
    starts.push_back(now);
    tables->Run("INSERT OR REPLACE INTO KeyValDevice (key, value) VALUES (?, ?)", HistoryKey,
                fmt::format("{}", fmt::join(starts, " ")));
}

void PlayerFile::WriteCopy() {
    std::string part = copyPath + ".part";
    try {
        EmptyLog(*tables);
        files::remove(part);
        tables->Run("VACUUM INTO ?", part);
        if (!FlushToDisk(part)) throw std::runtime_error(std::strerror(errno));
        files::rename(part, copyPath);
    } catch (const std::exception& error) {
        std::error_code ignored;
        files::remove(part, ignored);  // the next save may need its room
        auto* failure = dynamic_cast<const SqlError*>(&error);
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
        if (tables->CountChanges() != changes) {
            NoteStart();
            Seal(*tables);
        }
        transaction.Commit();
        if (saveWasRead && tables->CountChanges() != changes) WriteCopy();
    };
    try {
        change();
    } catch (const SqlError& error) {
        if (!error.IsDamage()) throw;
        Replace(error);
        change();
    }
}

std::vector<SaveBlock> PlayerFile::SavesIn(SqlFile& file, int64_t account) const {
    std::vector<SaveBlock> saves;
    SqlRows rows = file.Ask(
        "SELECT generation, version, timestamp, data, hash FROM SaveData WHERE account = ? ORDER BY generation DESC", account);
    while (rows.Next()) saves.push_back(ToSave(rows));
    return saves;
}

std::optional<SaveBlock> PlayerFile::ReadSave(int64_t account) {
    std::vector<SaveBlock> saves = SavesIn(*tables, account);
    bool isAnyDamaged = false;
    int newestDamaged = 0;
    for (const SaveBlock& save : saves) {
        if (save.IsWhole()) continue;
        isAnyDamaged = true;
        newestDamaged = std::max(newestDamaged, save.generation);
        std::string name = FreeName(fmt::format("{}/save-{}-{}.damaged-", folder, account, save.generation));
        Log::Error("the save {} of account {} is damaged, see {}", save.generation, account, name);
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
    int good = 0;
    for (const SaveBlock& each : SavesIn(*tables, account)) {
        if (good == GoodSavesKept)
            tables->Run("DELETE FROM SaveData WHERE account = ? AND generation = ?", account, each.generation);
        else if (each.IsWhole())
            good++;
    }
    SqlRows written = tables->Ask("SELECT 1 FROM SaveData WHERE account = ? AND generation = ?", account, save.generation);
    if (!written.Next()) throw SqlError(SqlError::Damaged, "a save can't be found again");
}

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
    tables->Run(
        "INSERT OR REPLACE INTO SaveData (account, generation, version, timestamp, data, hash) "
        "SELECT ?, generation, version, timestamp, data, hash FROM SaveData WHERE account = ?",
        account, before);
    tables->Run("INSERT OR REPLACE INTO KeyValDevice (key, value) VALUES (?, ?)", static_cast<int>(DeviceKey::SelectedAccount),
                std::to_string(account));
}

void PlayerFile::Empty() {
    for (const char* table : Drops) tables->Run(table);
    CreateTables(*tables);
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
