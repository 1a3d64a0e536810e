/*
 * Checks how durations are written and how times are read from the clock. The texts are compared
 * in a table of formats, then once more with a translated pattern from the hooks. The clock tests
 * don't wait: they shift the clock by an offset, or ask for the time since a moment computed from
 * the present ticks. Results that don't fit an int stop at its limits.
 */
#include <gtest/gtest.h>

#include <limits>

#include "engine/core/Time.h"
#include "game/foundation/CoreHooks.h"
#include "game/foundation/tools/TimeTools.h"

namespace game {
namespace {

using engine::Clock;

TEST(Countdowns, AreShort) {
    using Format = std::string (*)(int);
    Format minutes = TimeTools::returnTimeInMinutesSecondsFormat;
    // The function has a second parameter with a default, so its address doesn't fit Format and a
    // lambda has to call it.
    Format hours = [](int seconds) { return TimeTools::returnTimeInHoursMinutesSecondsFormat(seconds); };
    Format days = TimeTools::returnTimeInDaysHoursMinutesSecondsFormat;
    Format colons = TimeTools::returnTimeInHoursMinutesSecondsFormat_SeparatedByColons;
    // The largest unit stops at 999 while the rest is kept: 100'000 seconds are 1666 minutes and
    // 40 seconds, written as "999m 40s". A second unit of zero is dropped but the blank before it
    // stays, as in "1h ".
    struct {
        Format format;
        int seconds;
        const char* text;
    } cases[] = {
        {minutes, 125, "2m 5s"},     {minutes, 0, "0m 0s"},
        {minutes, 3'600, "60m 0s"},  {minutes, 100'000, "999m 40s"},
        {hours, 3'725, "1h 2m"},     {hours, 3'600, "1h "},
        {hours, 61, "1m"},           {hours, 59, "59s"},
        {hours, 3'600'000, "999h "}, {hours, -5, "-5s"},
        {days, 90'000, "1d 1h"},     {days, 86'400, "1d "},
        {days, 86'399, "23h 59m"},   {days, 1'004 * 86'400, "999d "},
        {colons, 3'725, "01:02:05"}, {colons, -90'061, "-1.01:01:01"},
    };
    for (auto& [format, seconds, text] : cases) EXPECT_EQ(format(seconds), text) << seconds;
    EXPECT_EQ(TimeTools::returnTimeInHoursMinutesSecondsFormat(59, true), "59 s");

    // The pattern has the places {0} to {3} for days, hours, minutes and seconds; a format takes
    // the parts it needs, with the words that follow them.
    CoreHooks::Get().durationFormat = [] { return std::string("{0}日{1}時間{2}分{3}秒"); };
    EXPECT_EQ(minutes(125), "2分5秒");
    EXPECT_EQ(hours(3'725), "1時間2分");
    EXPECT_EQ(days(90'000), "1日1時間");
    // The hooks are global, so the pattern would otherwise reach later tests.
    CoreHooks::Get() = {};
}

struct TurnedClock : testing::Test {
    // The offset is global too; resetting it here also works when a test stops early.
    ~TurnedClock() override { Clock::SetOffset(0); }
    static constexpr int Day = 86'400;
    static constexpr int Latest = std::numeric_limits<int>::max(), Earliest = std::numeric_limits<int>::min();
};

TEST_F(TurnedClock, SecondsStopAtTheLargest) {
    int now = TimeTools::getSecondsSinceEpoch();
    Clock::SetOffset(100 * Clock::TicksPerSecond);
    // The clock may pass a full second between the two readings, hence the tolerance of 1.
    EXPECT_NEAR(TimeTools::getSecondsSinceEpoch(), now + 100, 1);
    // The present time comes on top of this offset, so the sum is beyond an int. The product is
    // taken in 64 bits for the same reason.
    Clock::SetOffset(int64_t{Latest} * Clock::TicksPerSecond);
    EXPECT_EQ(TimeTools::getSecondsSinceEpoch(), Latest);
    EXPECT_EQ(TimeTools::getSecondsSinceEpochNow(), Latest);
}

TEST_F(TurnedClock, MidnightIsAWholeDay) {
    int midnight = TimeTools::getSecondsSinceEpochFromOnlyFullDays();
    EXPECT_EQ(midnight % Day, 0);
    int now = TimeTools::getSecondsSinceEpochNow();
    // Moves the clock to the start of the next day. The time that passes until the check only
    // leads further into that day.
    Clock::SetOffset((midnight + Day - now) * Clock::TicksPerSecond);
    EXPECT_EQ(TimeTools::getSecondsSinceEpochFromOnlyFullDays(), midnight + Day);
}

TEST_F(TurnedClock, MillisecondsSinceStopAtTheEnds) {
    // 24 days are 2'073'600'000 ms and still fit; 25 days are 2'160'000'000 and exceed
    // 2'147'483'647. Negative values are moments in the future.
    struct {
        int64_t secondsAgo;
        double milliseconds;
    } cases[] = {{24 * Day, 2'073'600'000}, {25 * Day, Latest}, {-1, -1'000}, {-25 * Day, Earliest}};
    for (auto [secondsAgo, milliseconds] : cases)
        EXPECT_NEAR(TimeTools::timeSince(TimeTools::getTicks() - secondsAgo * Clock::TicksPerSecond), milliseconds, 50);
}

}  // namespace
}  // namespace game
