// SaveDataJob: writes a save of the player's values.
#pragma once

#include "game/data/storage/DatabaseJob.h"
#include "game/data/storage/SaveBlock.h"

namespace game {

class SaveDataJob final : public DatabaseJob {
public:
    // Computes the hash when it runs.
    SaveDataJob(int64_t account, SaveBlock save) : account(account), save(std::move(save)) {}
    void Run(PlayerFile& file) override;
    void OnDone() override;

    static SaveHash ComputeHash(std::span<const uint8_t> data, int version) { return SaveBlock::ComputeHash(data, version); }

    bool CorruptRawData = false;  // writes a damaged save, to try out what happens then

private:
    const int64_t account;
    const SaveBlock save;
};

}  // namespace game
