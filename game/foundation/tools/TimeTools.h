// The clock of the game, and the texts of its countdowns, with the units of the player's language. Part of Tools.
//
// Epoch seconds are whole seconds since 1970 in 32 bits. Those end in 2038: from then on 20,000 days are left out, and the clock
// seems to have been set back once. UTC seconds and local seconds (the wall clock read as if it were UTC) are two scales: compare
// a stored time only with a reading of its own.
#pragma once

#include <chrono>
#include <cstdint>
#include <string>

namespace game {

class TimeTools {
public:
    static constexpr int64_t TicksEpoch = 621355968000000000;  // 1970-01-01 in ticks of 100 ns

    // Any thread.
    static int64_t getTicks();  // UTC
    static int getSecondsSinceEpoch();
    static int getSecondsSinceEpochNow();               // local
    static int getSecondsSinceEpochFromOnlyFullDays();  // local, the last midnight
    static int timeSince(int64_t utcTicks);             // milliseconds
    static std::string timeString();                    // local, "HH:mm:ss.fff"
    static std::chrono::sys_seconds SecondsSinceEpochToDateTime(int seconds);

    // Also true when the time source was set back to before the start.
    static bool TimerPassed(float start, float now, float duration);

    static std::string returnTimeInMinutesSecondsFormat(int seconds);  // "5m 12s"
    // "2h 30m"; seconds only below one minute.
    static std::string returnTimeInHoursMinutesSecondsFormat(int seconds, bool blankBeforeSecondsUnit = false);
    static std::string returnTimeInDaysHoursMinutesSecondsFormat(int seconds);                // "3d 4h"
    static std::string returnTimeInHoursMinutesSecondsFormat_SeparatedByColons(int seconds);  // "01:02:05"
};

}  // namespace game
