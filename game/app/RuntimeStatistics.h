// RuntimeStatistics: what the game is doing, and what it counts meanwhile.
#pragma once

#include <array>

#include "game/app/GameState.h"
#include "game/config/enums/StatValueKey.h"

namespace game {

class RuntimeStatistics {
public:
    virtual ~RuntimeStatistics() = default;

    game::GameState GameState = game::GameState::DatabaseLoad;

    // Keys that don't count read as 0, and can't be changed.
    int GetStat(StatValueKey key) const { return Counts(key) ? counters[static_cast<size_t>(key)] : 0; }
    void SetStat(StatValueKey key, int value) {
        if (Counts(key)) counters[static_cast<size_t>(key)] = value;
    }
    void AddStat(StatValueKey key, int delta) { SetStat(key, GetStat(key) + delta); }

    // Adds all to the player's lifetime values, or takes it from them, and then begins anew if asked to.
    virtual void CommitToUserData(bool reset, bool subtract);

private:
    static bool Counts(StatValueKey key) { return key > StatValueKey::None && key < StatValueKey::COUNT; }

    std::array<int, static_cast<size_t>(StatValueKey::COUNT)> counters{};
};

}  // namespace game
