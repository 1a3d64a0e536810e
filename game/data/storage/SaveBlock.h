// SaveBlock: one saved state of the player's values, as it lies on the disk and travels to the server.
#pragma once

#include <array>
#include <string>

#include "game/foundation/ByteBuffer.h"

namespace game {

using SaveHash = std::array<uint8_t, 64>;

struct SaveBlock {
    int version = 0;     // of the data's layout
    int timestamp = 0;   // UTC seconds since the epoch
    int generation = 0;  // counts the saves that changed something
    Bytes data;
    SaveHash hash{};  // over version and data

    // Any thread.
    static SaveHash ComputeHash(std::span<const uint8_t> data, int version);
    bool IsWhole() const { return hash == ComputeHash(data, version); }

    // Goes into every hash: GeneralAssetsSettings::SaveSalt. Set before the first one is computed; saves that were made with
    // another one count as damaged.
    static void SetSalt(std::string salt);
};

}  // namespace game
