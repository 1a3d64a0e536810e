// UserData: the player's values with their identity and their saves.
#pragma once

#include <memory>
#include <string>

#include "game/data/UserDataValues.h"
#include "game/data/storage/SaveDataJob.h"

namespace game {

class UserData final : public UserDataValues {
public:
    // Tells players apart: 32 digits, made once.
    std::string guidString() const;
    void EnsureGuid();

    // Counts the saves that changed something: the present one, and the one that was read from the disk or exchanged with the
    // server last.
    int generationCount = 0, generationCountLoaded = 0;
    int generationCountSent = 0;  // the newest that the server was told of, or has told us of
    // The server has all that is here.
    void MarkAsExchanged();

    // Writes a save of the current account. Without data, that of the present moment.
    std::shared_ptr<SaveDataJob> MakeSaveJob(int version, int timestamp, Bytes data, bool run);

    // Takes over a save, unless it is older than what is here or can't be read. Then it gives false. Saves since the last
    // exchange count only if the player has earned or spent something: each start of the game makes some.
    bool ApplyLoadedBlock(int version, int timestamp, int generation, std::span<const uint8_t> data);

private:
    std::vector<int64_t> Possessions() const;
    std::vector<int64_t> exchangedPossessions;
};

}  // namespace game
