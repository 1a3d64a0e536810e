/*
 * Lets PlayerFile choose and repair the save on the database's thread, and compares a given hash
 * with one computed from the data.
 */
#include "game/data/storage/LoadSaveDataQuery.h"

#include <algorithm>

#include "game/data/storage/PlayerFile.h"

namespace game {

void LoadSaveDataQuery::Run(PlayerFile& file) {
    save = file.ReadSave(account);
}

bool LoadSaveDataQuery::VerifyHash(int version, std::span<const uint8_t> data, std::span<const uint8_t> hash) {
    return std::ranges::equal(SaveBlock::ComputeHash(data, version), hash);
}

}  // namespace game
