/*
 * Checks the frame clock, which tests can advance by hand or let run by real time, and the
 * calendar clock in ticks. Both keep static state, as does the time zone, so the tests reset what
 * they change.
 */
#include "engine/core/Time.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

namespace engine {
namespace {

TEST(TimeTest, FramesAreCappedAndScaledAndStandStill) {
    Time::Reset();
    Time::SetScale(0.5f);
    Time::Advance(0.1f);
    EXPECT_FLOAT_EQ(Time::Delta(), 0.05f);
    EXPECT_FLOAT_EQ(Time::UnscaledDelta(), 0.1f);
    Time::SetScale(-1);
    EXPECT_FLOAT_EQ(Time::Delta(), 0.05f);  // counts from the next frame
    // The negative scale counts as 0, so this frame adds nothing to Now but 2 to UnscaledNow. Over
    // the three frames the unscaled time is 0.1 + 2 + 2 = 4.1, as the cap touches only the scaled
    // time.
    Time::Advance(2);
    EXPECT_EQ(Time::Delta(), 0);
    Time::SetScale(1);
    Time::Advance(2);
    EXPECT_FLOAT_EQ(Time::Delta(), Time::MaximumDelta());
    EXPECT_EQ(Time::UnscaledDelta(), 2);
    EXPECT_NEAR(Time::Now(), 0.05 + Time::MaximumDelta(), 1e-6);
    EXPECT_NEAR(Time::UnscaledNow(), 4.1, 1e-6);
    EXPECT_EQ(Time::FrameCount(), 3);
}

TEST(TimeTest, AMeasuredFrameLastsSinceTheOneBefore) {
    Time::Reset();
    double begin = Time::RealNow();
    // The first call only sets the mark from which the next one measures.
    Time::Advance();
    timespec pause{0, 20'000'000};
    nanosleep(&pause, nullptr);
    Time::Advance();
    EXPECT_GE(Time::UnscaledDelta(), 0.02f);
    EXPECT_LE(Time::UnscaledNow(), Time::RealNow() - begin + 0.001);
    Time::Reset();
}

TEST(TimeTest, ASliceOfAFixedStepIsTheSameOnEachMachine) {
    auto rounds = [] {
        int count = 0;
        // The clock must move on with each reading even when it follows frames, or this loop would
        // not end.
        for (const double end = Time::RealNow() + 0.005; Time::RealNow() < end;) count++;
        return count;
    };
    Time::Reset();
    Time::FollowFrames();
    const int first = rounds();
    EXPECT_GT(first, 10);
    Time::Advance(1);
    // The 0.005 spent by the first slice does not add to the frame's time, so the clock stands
    // near 1.
    EXPECT_NEAR(Time::RealNow(), 1, 0.001);
    EXPECT_NEAR(rounds(), first, 1);  // sums of floats
    Time::Reset();
}

TEST(ClockTest, CountsTicksSinceTheYearOne) {
    // In TZ a minus sign means east, so local time is ahead by 5.5 hours, which is 19'800 seconds.
    setenv("TZ", "XYZ-5:30", true);  // east of Greenwich
    tzset();
    int64_t expected = (719'162LL * 86'400 + time(nullptr)) * Clock::TicksPerSecond;  // days from 0001-01-01 to 1970-01-01
    // time() gives whole seconds, so the difference may well be a good part of a second.
    EXPECT_NEAR(static_cast<double>(Clock::UtcTicks() - expected), 0, 2.0 * Clock::TicksPerSecond);
    EXPECT_NEAR(static_cast<double>(Clock::LocalTicks() - Clock::UtcTicks()), 19'800.0 * Clock::TicksPerSecond, 1e6);
    int64_t day = 86'400 * Clock::TicksPerSecond, before = Clock::UtcTicks();
    Clock::SetOffset(day);
    EXPECT_GE(Clock::UtcTicks() - before, day);
    Clock::SetOffset(0);
    unsetenv("TZ");
    tzset();
}

}  // namespace
}  // namespace engine
