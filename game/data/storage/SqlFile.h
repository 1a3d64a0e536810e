// SqlFile: an SQLite file. Statements are prepared and their values bound, each time.
//
//     file.Run("INSERT INTO Accounts (id, name) VALUES (?, ?)", 1, "player");
//     for (SqlRows rows = file.Ask("SELECT name FROM Accounts WHERE id > ?", 0); rows.Next();) Greet(rows.Text(0));
//
// What fails throws a SqlError. One thread at a time.
#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace game {

class SqlError : public std::runtime_error {
public:
    SqlError(int code, const std::string& text) : std::runtime_error(text), code(code) {}

    static const int Damaged;
    const int code;  // SQLite's primary result code
    // The file is broken or says that it can't be written, as opposed to out of reach or out of room.
    bool IsDamage() const;
    // The same, or it has lost its form. Ask only about statements that are right for a good file.
    bool IsUnreadable() const;
    // Another file may do better: not so when there is no room, or when somebody else holds it.
    bool IsOfFile() const;
};

// The rows that a question finds, one after the other. Columns count from 0; another kind than asked for is converted.
class SqlRows {
public:
    bool Next();
    int64_t Int(int column) const;
    std::string Text(int column) const;
    std::vector<uint8_t> Bytes(int column) const;

private:
    friend class SqlFile;
    SqlRows(sqlite3* file, const char* statement);
    void Bind(int place, std::integral auto value) { BindInt(place, static_cast<int64_t>(value)); }
    void Bind(int place, std::string_view text);
    void Bind(int place, std::span<const uint8_t> bytes);
    void BindInt(int place, int64_t value);
    void Check(int code) const;

    struct Finalize {
        void operator()(sqlite3_stmt* statement) const;
    };
    sqlite3* file;
    std::unique_ptr<sqlite3_stmt, Finalize> statement;
};

class SqlFile {
public:
    enum class Mode { ReadAndWrite, OnlyRead };
    explicit SqlFile(const std::string& path, Mode mode = Mode::ReadAndWrite);
    ~SqlFile();
    SqlFile(const SqlFile&) = delete;
    SqlFile& operator=(const SqlFile&) = delete;

    template <class... Values>
    SqlRows Ask(const char* statement, const Values&... values) {
        SqlRows rows(file, statement);
        [[maybe_unused]] int place = 0;
        (rows.Bind(++place, values), ...);
        return rows;
    }
    template <class... Values>
    void Run(const char* statement, const Values&... values) {
        SqlRows rows = Ask(statement, values...);
        while (rows.Next()) continue;
    }

    int64_t LastRowId() const;
    // Rows written, changed and deleted since it was opened.
    int64_t CountChanges() const;

private:
    sqlite3* file = nullptr;
};

// All that is done during its life, or nothing: without a Commit it is taken back.
class SqlTransaction {
public:
    explicit SqlTransaction(SqlFile& file);
    ~SqlTransaction();
    void Commit();

private:
    SqlFile& file;
    bool isOpen = true;
};

}  // namespace game
