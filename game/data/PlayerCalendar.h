// PlayerCalendar: a reward for each day on which the player comes back, in cycles of a week at most. Part of DataHandler.
#pragma once

#include <vector>

#include "game/config/Value.h"
#include "game/data/PlayerRules.h"

namespace game {

struct CalendarGift {
    Value reward;  // of type None when there was nothing to take
    std::vector<Value> fromChest;
};

class PlayerCalendar : protected PlayerRules {
public:
    // Once a day. After a week, or on the day after the last gift of a cycle, the next cycle begins.
    CalendarGift TakeCalendarGift();

    void StartNewLoginCalendarCycle();
    // The next reward of the cycle, once a day. Gives what was in it, if it was a chest.
    std::vector<Value> ClaimLoginCalendarReward();
    int GetDaysSinceLastLoginCalendarClaim() const;

protected:
    // A cycle that begins in the future, because the clock was set back, begins today.
    void CheckLoginCalendar();
};

}  // namespace game
