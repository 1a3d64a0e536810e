// LoadSaveDataQuery: reads the newest good save of an account.
#pragma once

#include <optional>

#include "game/data/storage/DatabaseJob.h"
#include "game/data/storage/SaveBlock.h"

namespace game {

class LoadSaveDataQuery final : public DatabaseJob {
public:
    explicit LoadSaveDataQuery(int64_t account) : account(account) {}
    void Run(PlayerFile& file) override;

    std::optional<SaveBlock> save;  // none for a new player

    static bool VerifyHash(int version, std::span<const uint8_t> data, std::span<const uint8_t> hash);

private:
    const int64_t account;
};

}  // namespace game
