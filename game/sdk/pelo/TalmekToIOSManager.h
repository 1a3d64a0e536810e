// TalmekToIOSManager: times as local notifications on iOS take them.
#pragma once

#include <cstdint>

namespace game {

class TalmekToIOSManager {
public:
    // From the beginning of 1970 in Greenwich to a time on the clock of this place, in ticks of 100 ns since the year 1. In
    // seconds, or else milliseconds; halves go to the even one.
    static int64_t GetTimeStamp(int64_t localTicks, bool inSeconds);
};

}  // namespace game
