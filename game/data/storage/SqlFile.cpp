/*
 * Turns SQLite's result codes into SqlErrors and ties its handles to the life of objects. Ask
 * prepares a statement and binds its values, Next steps it from row to row, and Run steps it to
 * the end. SqlRows and SqlTransaction only borrow the file, so they must be gone before it is.
 */
#include "game/data/storage/SqlFile.h"

#include <sqlite3.h>

namespace game {

namespace {

[[noreturn]] void Throw(sqlite3* file, int code) {
    // The low byte is the primary code: 266, a failed read, becomes 10, SQLITE_IOERR.
    throw SqlError(code & 0xff, file ? sqlite3_errmsg(file) : sqlite3_errstr(code));
}

}  // namespace

const int SqlError::Damaged = SQLITE_CORRUPT;

bool SqlError::IsDamage() const {
    return code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_READONLY;
}

bool SqlError::IsUnreadable() const {
    return IsDamage() || code == SQLITE_ERROR || code == SQLITE_SCHEMA || code == SQLITE_CONSTRAINT;
}

bool SqlError::IsOfFile() const {
    return IsUnreadable() || code == SQLITE_IOERR;
}

void SqlRows::Finalize::operator()(sqlite3_stmt* statement) const {
    sqlite3_finalize(statement);
}

SqlRows::SqlRows(sqlite3* file, const char* text) : file(file) {
    sqlite3_stmt* prepared = nullptr;
    int code = sqlite3_prepare_v2(file, text, -1, &prepared, nullptr);
    statement.reset(prepared);
    Check(code);
}

void SqlRows::Check(int code) const {
    if (code != SQLITE_OK) Throw(file, code);
}

void SqlRows::BindInt(int place, int64_t value) {
    Check(sqlite3_bind_int64(statement.get(), place, value));
}

void SqlRows::Bind(int place, std::string_view text) {
    // A null pointer would bind NULL, which a NOT NULL column refuses. SQLite makes its own copy,
    // as the rows may outlive the value.
    Check(
        sqlite3_bind_text64(statement.get(), place, text.data() ? text.data() : "", text.size(), SQLITE_TRANSIENT, SQLITE_UTF8));
}

void SqlRows::Bind(int place, std::span<const uint8_t> bytes) {
    if (bytes.empty()) return Check(sqlite3_bind_zeroblob(statement.get(), place, 0));
    Check(sqlite3_bind_blob64(statement.get(), place, bytes.data(), bytes.size(), SQLITE_TRANSIENT));
}

bool SqlRows::Next() {
    // Not to be called again after false: SQLite would start the statement over.
    int code = sqlite3_step(statement.get());
    if (code != SQLITE_ROW && code != SQLITE_DONE) Throw(file, code);
    return code == SQLITE_ROW;
}

int64_t SqlRows::Int(int column) const {
    return sqlite3_column_int64(statement.get(), column);
}

std::string SqlRows::Text(int column) const {
    auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement.get(), column));
    // The length is asked for after the text, because the conversion can change it.
    return text ? std::string(text, static_cast<size_t>(sqlite3_column_bytes(statement.get(), column))) : "";
}

std::vector<uint8_t> SqlRows::Bytes(int column) const {
    auto* bytes = static_cast<const uint8_t*>(sqlite3_column_blob(statement.get(), column));
    return {bytes, bytes + sqlite3_column_bytes(statement.get(), column)};
}

SqlFile::SqlFile(const std::string& path, Mode mode) {
    int flags = mode == Mode::OnlyRead ? SQLITE_OPEN_READONLY : SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    int code = sqlite3_open_v2(path.c_str(), &file, flags | SQLITE_OPEN_NOMUTEX, nullptr);
    if (code == SQLITE_OK) return;
    std::string text = file ? sqlite3_errmsg(file) : sqlite3_errstr(code);
    // The destructor doesn't run when the constructor throws, so the handle is closed here, after
    // its message has been copied.
    sqlite3_close(file);
    throw SqlError(code & 0xff, text);
}

SqlFile::~SqlFile() {
    // With a statement still alive, SQLite refuses to close and the file stays open.
    sqlite3_close(file);
}

int64_t SqlFile::LastRowId() const {
    return sqlite3_last_insert_rowid(file);
}

int64_t SqlFile::CountChanges() const {
    return sqlite3_total_changes64(file);
}

SqlTransaction::SqlTransaction(SqlFile& file) : file(file) {
    // Takes the write lock at once, so a file held by another writer fails here and not in the
    // middle of the work.
    file.Run("BEGIN IMMEDIATE");
}

void SqlTransaction::Commit() {
    file.Run("COMMIT");
    // Reached only when COMMIT has succeeded; otherwise the destructor still rolls back.
    isOpen = false;
}

SqlTransaction::~SqlTransaction() {
    if (!isOpen) return;
    try {
        file.Run("ROLLBACK");
    } catch (const SqlError&) {
        // After some failures SQLite has taken all back by itself, and there is no transaction any more.
    }
}

}  // namespace game
