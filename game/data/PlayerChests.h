// PlayerChests: one chest lies in a slot and takes its time to open, the others wait. Part of DataHandler.
#pragma once

#include <vector>

#include "game/config/Value.h"
#include "game/data/PlayerRules.h"
#include "game/data/Reasons.h"

namespace game {

class PlayerChests : protected PlayerRules {
public:
    void AddNewChest(GlobalType type, ChestGainReason reason);
    // The ones that wait.
    int GetChestCount(GlobalType type) const;
    // There is only slot 0. None while it is empty.
    GlobalType GetSlotChestType(int slot) const;

    // When the chest in the slot can be opened: UTC seconds since the epoch, by the true clock.
    int ChestTimerOpeningSeconds() const;
    void SkipChestTimer();
    // Takes it out when its time has come, and lets the next one take its place. None when there is nothing to open yet.
    GlobalType TryOpenSlotOneChest();

    // Gives the player what is in such a chest.
    std::vector<Value> OpenChest(GlobalType type, CurrencyGainReason reason);

protected:
    // No chest waits longer than it is meant to, whatever happens to the clock.
    void CheckChestTimer();

private:
    void PutInSlot(GlobalType type);
};

}  // namespace game
