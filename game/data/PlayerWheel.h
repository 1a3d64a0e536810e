// PlayerWheel: the spins of the wheel of fortune. Some are free, and come back after a while. Part of DataHandler.
#pragma once

#include "game/data/PlayerRules.h"

namespace game {

class PlayerWheel : protected PlayerRules {
public:
    // Uses a spin and gives what it wins: the number of the field, or -1 when there was nothing to spin. The very first one wins
    // the fourth field.
    int Spin();

    // Below 0: uses them. With all free spins there is nothing to wait for any more, unless the timer is to be kept.
    void AddSpins(int count, bool keepTimer);
    // Gives the free spins that are due, and the seconds since the wait began; 0 while there are all of them.
    int CheckFreeSpinTimer();
    // Those that fell due while the game was closed.
    void CheckForExtraFreeSpin() { CheckFreeSpinTimer(); }

    int GetWheelOfFortuneSpinsLeft() const { return Values().GetInt(IntValueKey::WheelOfFortune_Spins_Left); }
    int GetWoFSpinCount() const { return Values().GetInt(IntValueKey::WheelOfFortune_Spin_Count); }
    void IncreaseWoFSpinCount() { Values().AddInt(IntValueKey::WheelOfFortune_Spin_Count, 1); }
};

}  // namespace game
