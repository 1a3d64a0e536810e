/*
 * Converts local clock ticks to Unix time and rounds in whole numbers, so no precision is lost to
 * floating point.
 */
#include "game/sdk/pelo/TalmekToIOSManager.h"

#include <ctime>

#include "engine/core/Time.h"
#include "game/foundation/tools/TimeTools.h"

namespace game {

int64_t TalmekToIOSManager::GetTimeStamp(int64_t localTicks, bool inSeconds) {
    const std::time_t epoch = 0;
    std::tm local{};
    localtime_r(&epoch, &local);
    const int64_t unit = inSeconds ? engine::Clock::TicksPerSecond : engine::Clock::TicksPerSecond / 1000;
    const int64_t passed = localTicks - TimeTools::TicksEpoch - local.tm_gmtoff * engine::Clock::TicksPerSecond;
    int64_t whole = passed / unit, rest = passed % unit;
    // Division truncates towards zero, so a negative rest borrows a unit. In seconds, -15,000,000
    // ticks give -1 and -5,000,000, then -2 and 5,000,000: a tie, and -2 is even, so it stays.
    if (rest < 0) whole--, rest += unit;
    const bool isOver = rest * 2 > unit || (rest * 2 == unit && whole % 2 != 0);
    return isOver ? whole + 1 : whole;
}

}  // namespace game
