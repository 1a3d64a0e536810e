/*
 * Hashes a save, selects its account and writes it, then tells DataHandler how that ended.
 */
#include "game/data/storage/SaveDataJob.h"

#include "game/data/DataHandler.h"
#include "game/data/storage/PlayerFile.h"

namespace game {

void SaveDataJob::Run(PlayerFile& file) {
    SaveBlock written = save;
    written.hash = ComputeHash(save.data, save.version);
    // Comes after the hashing, so that the flipped byte no longer fits the hash.
    if (CorruptRawData && !written.data.empty()) written.data[written.data.size() / 2] ^= 0xff;
    file.SelectAccount(account);
    file.WriteSave(account, written);
}

void SaveDataJob::OnDone() {
    if (DataHandler::instance) DataHandler::instance->SaveEnded(failure);
}

}  // namespace game
