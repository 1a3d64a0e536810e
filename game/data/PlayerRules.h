// PlayerRules: what all rules of progression work with. Each of them is a part of DataHandler.
#pragma once

#include <string>

#include "game/config/enums/GlobalType.h"
#include "game/data/UserData.h"

namespace game {

class DataHandler;

class PlayerRules {
protected:
    static DataHandler& Data();
    static UserData& Values();
    static bool IsChest(GlobalType type);

    // The game's clock: seconds since the epoch. A stored time is compared with the clock that it was taken from.
    static int NowUtc();
    static int NowLocal();
    static int TodayLocal();  // the last midnight

    static constexpr int Hour = 3600, Day = 86400;
    // As far as 32 bits reach.
    static int After(int time, int64_t seconds);
    // A stored time that lies ahead of the clock, by more than is meant: the clock has been set back since.
    static bool IsAhead(int time, int now, int64_t allowed = 0) { return int64_t{time} - now > allowed; }
};

}  // namespace game
