// UserDataValues: the numbers and flags that are saved for the player, by their keys.
//
// Keys outside the tables read as 0 or false, and can't be written.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "game/config/SaveValueLimitsAsset.h"
#include "game/config/enums/FlagValueKey.h"
#include "game/config/enums/IntValueKey.h"
#include "game/config/enums/StatValueKey.h"
#include "game/data/LongValueKey.h"
#include "game/foundation/ByteBuffer.h"

namespace game {

class UserDataValues {
public:
    int GetInt(IntValueKey key) const { return Holds(key) ? ints[Index(key)] : 0; }
    // Stays within the limits.
    void SetInt(IntValueKey key, int64_t value);
    // Gives the new value.
    int AddInt(IntValueKey key, int64_t delta);

    bool GetFlag(FlagValueKey key) const { return Holds(key) && (flags[Index(key) / 32] >> Index(key) % 32 & 1) != 0; }
    void SetFlag(FlagValueKey key, bool value);

    int64_t GetLong(LongValueKey key) const { return Holds(key) ? longs[Index(key)] : 0; }
    void SetLong(LongValueKey key, int64_t value) {
        if (Holds(key)) longs[Index(key)] = value;
    }

    // Over all runs.
    int64_t GetStat(StatValueKey key) const { return Holds(key) ? stats[Index(key)] : 0; }
    void SetStat(StatValueKey key, int64_t value) {
        if (Holds(key)) stats[Index(key)] = value;
    }

    // Where numbers must stay from now on. Those that are there change when they are written.
    void SetLimits(const SaveValueLimitsAsset& limits);

    // ---- the saved form
    static constexpr int BlockVersion = 1;
    Bytes Serialize() const;
    // False, and nothing has changed, for data that can't be read or doesn't end where it should.
    bool Deserialize(std::span<const uint8_t> data);
    // Back to a player of whom nothing is known.
    void Clear();

private:
    template <class Key>
    static bool Holds(Key key) {
        return key > Key::None && key < Key::COUNT;
    }
    template <class Key>
    static size_t Index(Key key) {
        return static_cast<size_t>(key);
    }
    template <class Key>
    static constexpr size_t Count = static_cast<size_t>(Key::COUNT);

    struct Limit {
        int min = std::numeric_limits<int>::min(), max = std::numeric_limits<int>::max();
    };

    // A save of a newer version of the game may bring more values than there are keys. They are kept.
    std::vector<int32_t> ints = std::vector<int32_t>(Count<IntValueKey>);
    std::vector<uint32_t> flags = std::vector<uint32_t>(Count<FlagValueKey> / 32);
    std::vector<int64_t> longs = std::vector<int64_t>(Count<LongValueKey>);
    std::vector<int64_t> stats = std::vector<int64_t>(Count<StatValueKey>);
    std::array<Limit, Count<IntValueKey>> limits;
};

}  // namespace game
