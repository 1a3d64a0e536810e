// A player's saved values without a database.
#pragma once

#include <map>
#include <set>

#include "game/app/services/PlayerDataService.h"

namespace game {

// Unlike NewPlayer it notes no calls and keeps each statistic under its own key. Whatever a test
// hasn't put in reads as 0 or false; statistics and flags are filled straight into the fields.
struct FakePlayer final : PlayerDataService {
    std::map<IntValueKey, int> ints;
    std::map<StatValueKey, int64_t> stats;
    std::set<FlagValueKey> flags;

    FakePlayer() { Use(this); }
    int GetInt(IntValueKey key) const override { return ints.contains(key) ? ints.at(key) : 0; }
    void SetInt(IntValueKey key, int value) override { ints[key] = value; }
    int64_t GetStat(StatValueKey key) const override { return stats.contains(key) ? stats.at(key) : 0; }
    bool GetFlag(FlagValueKey key) const override { return flags.contains(key); }
};

}  // namespace game
