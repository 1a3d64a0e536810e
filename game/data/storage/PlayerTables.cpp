/*
 * Lays out the tables of a player's file, and judges whether it is damaged and whether another
 * file shares its past. The seal is a number in the file's user_version, computed from what the
 * tables hold, and the history is a row in one of them. So a sealed file needs a new Seal after
 * each change to those values, NoteStart included, or IsSealWhole finds no match. NoteStart reads
 * the newest generation and therefore comes after the save it is to record.
 */
#include "game/data/storage/PlayerTables.h"

#include <cstring>

#include "engine/core/Hash.h"
#include "engine/core/Text.h"

namespace game {

namespace {

// A new table belongs in all four lists below; one that is missing from Drops would keep its rows
// through Empty.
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

// Each must be answered, and each of the tables be whole in all its rows.
constexpr const char* Forms[] = {
    "SELECT key, value FROM KeyValDevice",
    "SELECT key, value FROM KeyValUser",
    "SELECT id, name, password FROM Accounts",
    "SELECT rowid, version, id, name, data FROM ClientConfig",
    "SELECT account, generation, version, timestamp, data, hash FROM SaveData",
};

// All values but the saves' data, which has hashes of its own.
constexpr const char* Contents[] = {
    "SELECT quote(key) || quote(value) FROM KeyValDevice ORDER BY key",
    "SELECT quote(key) || quote(value) FROM KeyValUser ORDER BY key",
    "SELECT quote(id) || quote(name) || quote(password) FROM Accounts ORDER BY id",
    "SELECT quote(version) || ',' || quote(id) || quote(name) || quote(data) FROM ClientConfig ORDER BY name",
    "SELECT quote(account) || ',' || quote(generation) || quote(hash) FROM SaveData ORDER BY account, generation",
};

// Negative, so that it can't meet a key of SettingsDevice, whose rows count from 0.
constexpr int HistoryKey = -1;  // beside the DeviceKeys
// An older file is recognised by its history only while its last start is still among these in the
// newer one.
constexpr size_t StartsKept = 500;

// Whether the later one has all that the earlier one ends with.
bool LeadsTo(const std::string& earlier, const std::string& later) {
    // Reads on past the view until the space or the end of the text, so the view must lie within a
    // std::string.
    auto newestSave = [](std::string_view start) { return std::atoll(start.data() + start.find(':') + 1); };
    const std::string_view last = engine::Split(earlier, ' ').back();
    // When the earlier one ends with "51f0a3b2:13", a later one with "51f0a3b2:15" has gone on
    // from it. One with "51f0a3b2:12" has not: it left that start before save 13.
    return std::ranges::any_of(engine::Split(later, ' '), [&](std::string_view start) {
        return start.starts_with(last.substr(0, last.find(':') + 1)) && newestSave(start) >= newestSave(last);
    });
}

}  // namespace

void PlayerTables::Create() {
    // A table that is already there stays as it is, even if its columns differ from Schema.
    for (const char* table : Schema) Run(table);
}

void PlayerTables::Empty() {
    // Opens no transaction of its own; without one around it, a failure halfway leaves tables
    // missing. The history goes too, while the old seal stays until the next Seal.
    for (const char* table : Drops) Run(table);
    Create();
}

int64_t PlayerTables::NewestGeneration() {
    SqlRows newest = Ask("SELECT max(generation) FROM SaveData");
    // Without saves, max still gives one row, with a NULL that Int turns into 0.
    return newest.Next() ? newest.Int(0) : 0;
}

// ---------------------------------------------------------------------------------------------------- damage

void PlayerTables::CheckWhole() {
    // SQLite reports what it finds here as a row and not as an error, so it is thrown with the
    // code that IsDamage knows.
    if (SqlRows check = Ask("PRAGMA integrity_check(1)"); check.Next() && check.Text(0) != "ok")
        throw SqlError(SqlError::Damaged, check.Text(0));
}

void PlayerTables::CheckForms() {
    for (const char* form : Forms) Ask(form);
}

int PlayerTables::ComputeSeal() {
    std::string values;
    // The order is fixed in each question, since the same rows in another order would give another
    // seal. The comma keeps account 1 with generation 12 ("1,12") apart from 11 with 2 ("11,2").
    for (const char* content : Contents)
        for (SqlRows rows = Ask(content); rows.Next();) values += rows.Text(0) + "\n";
    int seal = 0;
    std::memcpy(&seal, engine::Sha512(engine::BytesOf(values)).data(), sizeof seal);
    // 0 is kept for files without a seal.
    return seal == 0 ? 1 : seal;
}

void PlayerTables::Seal() {
    Run(fmt::format("PRAGMA user_version = {}", ComputeSeal()).c_str());
}

// A file that was made before there were seals has 0.
bool PlayerTables::IsSealWhole() {
    SqlRows stored = Ask("PRAGMA user_version");
    return stored.Next() && (stored.Int(0) == 0 || stored.Int(0) == ComputeSeal());
}

// ---------------------------------------------------------------------------------------------------- the history

std::string PlayerTables::MakeStart() {
    std::array<uint8_t, 4> bytes;
    engine::FillSecurely(bytes);
    return fmt::format("{:02x}{:02x}{:02x}{:02x}:", bytes[0], bytes[1], bytes[2], bytes[3]);
}

std::string PlayerTables::History() {
    SqlRows found = Ask("SELECT value FROM KeyValDevice WHERE key = ?", HistoryKey);
    return found.Next() ? found.Text(0) : "";
}

void PlayerTables::NoteStart(const std::string& start) {
    const std::string before = History(), now = start + std::to_string(NewestGeneration());
    std::vector<std::string_view> starts = engine::Split(before, ' ');
    // The same start again replaces its own entry. This goes before the count, so that noting it
    // twice doesn't push out an old one.
    if (before.empty() || starts.back().starts_with(start)) starts.pop_back();
    if (starts.size() == StartsKept) starts.erase(starts.begin());
    starts.push_back(now);
    Run("INSERT OR REPLACE INTO KeyValDevice (key, value) VALUES (?, ?)", HistoryKey, fmt::format("{}", fmt::join(starts, " ")));
}

bool PlayerTables::BelongsTogetherWith(PlayerTables& other) {
    const std::string history = History(), otherHistory = other.History();
    // Asked both ways, as either file may be the older one.
    if (!history.empty() && !otherHistory.empty()) return LeadsTo(history, otherHistory) || LeadsTo(otherHistory, history);
    // Files that were made before there were histories have a save in common.
    for (SqlRows saves = Ask("SELECT hash FROM SaveData"); saves.Next();)
        if (other.Ask("SELECT 1 FROM SaveData WHERE hash = ?", std::span<const uint8_t>(saves.Bytes(0))).Next()) return true;
    return false;
}

}  // namespace game
