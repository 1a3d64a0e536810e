// PlayerTables: a file with a player's tables, and by what one sees that they are still as the game has left them: the one that
// is played, its copy, or one that was set aside.
#pragma once

#include <cstdint>
#include <string>

#include "game/data/storage/SqlFile.h"

namespace game {

class PlayerTables : public SqlFile {
public:
    using SqlFile::SqlFile;

    void Create();  // what is missing
    void Empty();
    // Saves are numbered on and on, whoever plays. 0 without any.
    int64_t NewestGeneration();

    // ---- damage; the first two throw a SqlError
    void CheckWhole();
    void CheckForms();
    // SQLite sees no damage in a bad bit within a value, such as the number of the player's account. A seal tells of it.
    void Seal();
    bool IsSealWhole();

    // ---- history: the starts of the game that have written to it, the last one at the end. Of each a random number and the
    // newest save that it has left: "c0869dc9:8 51f0a3b2:13"
    static std::string MakeStart();
    void NoteStart(const std::string& start);
    // Whether one of them is an earlier state of the other.
    bool BelongsTogetherWith(PlayerTables& other);

private:
    int ComputeSeal();
    std::string History();
};

}  // namespace game
