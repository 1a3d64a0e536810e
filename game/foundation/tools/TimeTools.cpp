/*
 * Turns the engine's tick counts into 32-bit seconds or milliseconds, and seconds into texts for
 * countdowns. Readings of the clock pass through ToEpochSeconds or ToInt32, so they never wrap
 * around. The countdown texts split the seconds into parts and take each unit from one format
 * string of CoreHooks, which is looked up again on each call, so a changed format shows at once.
 */
#include "game/foundation/tools/TimeTools.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <limits>

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "game/foundation/CoreHooks.h"

namespace game {

using engine::Clock;

namespace {

constexpr int64_t TicksPerDay = Clock::TicksPerSecond * 86'400;

// Values out of range stick to the nearest limit; timeSince, for example, stays at the maximum
// after about 24.8 days.
int ToInt32(int64_t value) {
    return static_cast<int>(std::clamp<int64_t>(value, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

// Whole days, so the time of day survives the subtraction. 2,147,483,648 seconds, the first value
// that doesn't fit, becomes 419,483,648.
constexpr int64_t SecondsLeftOut = 20'000 * 86'400LL;

int ToEpochSeconds(int64_t ticks) {
    const int64_t seconds = (ticks - TimeTools::TicksEpoch) / Clock::TicksPerSecond;
    return ToInt32(seconds > std::numeric_limits<int>::max() ? seconds - SecondsLeftOut : seconds);
}

// All parts of a negative duration are negative.
struct Duration {
    // Integer division rounds toward zero: -90 gives -1 minute and -30 seconds.
    explicit Duration(int total)
        : days(total / 86'400), hours(total / 3'600 % 24), minutes(total / 60 % 60), seconds(total % 60) {}
    int days, hours, minutes, seconds;
};

// What stands behind the number of days (0), hours, minutes or seconds (3), with the blank before the next one.
std::string UnitOf(int part) {
    std::string format = CoreHooks::Get().durationFormat();
    if (format.find("{3}") == std::string::npos) format = CoreHooks().durationFormat();  // there are no texts yet
    // With "{0}d {1}h {2}m {3}s", part 2 begins behind "{2}" and ends before "{3}", which gives "m
    // ". If the placeholder is missing, begin is the end of the format and the unit is empty.
    const size_t begin = std::min(format.find(fmt::format("{{{}}}", part)), format.size() - 3) + 3;
    return format.substr(begin, format.find('{', begin) - begin);
}

std::string LastUnitOf(int part) {
    return std::string(engine::Trim(UnitOf(part)));
}

}  // namespace

int64_t TimeTools::getTicks() {
    return Clock::UtcTicks();
}

int TimeTools::getSecondsSinceEpoch() {
    return ToEpochSeconds(Clock::UtcTicks());
}

int TimeTools::getSecondsSinceEpochNow() {
    return ToEpochSeconds(Clock::LocalTicks());
}

int TimeTools::getSecondsSinceEpochFromOnlyFullDays() {
    int64_t now = Clock::LocalTicks();
    // Ticks count from a midnight, so the remainder is the time since the last one.
    return ToEpochSeconds(now - now % TicksPerDay);
}

int TimeTools::timeSince(int64_t utcTicks) {
    // The divisor is the number of ticks in a millisecond.
    return ToInt32((getTicks() - utcTicks) / (Clock::TicksPerSecond / 1'000));
}

std::string TimeTools::timeString() {
    int64_t milliseconds = Clock::LocalTicks() % TicksPerDay / (Clock::TicksPerSecond / 1'000);
    return fmt::format("{:02}:{:02}:{:02}.{:03}", milliseconds / 3'600'000, milliseconds / 60'000 % 60, milliseconds / 1'000 % 60,
                       milliseconds % 1'000);
}

std::chrono::sys_seconds TimeTools::SecondsSinceEpochToDateTime(int seconds) {
    return std::chrono::sys_seconds(std::chrono::seconds(seconds));
}

bool TimeTools::TimerPassed(float start, float now, float duration) {
    // The tolerance of 0.001 keeps a tiny step back from counting as a reset: with start 10, a now
    // of 9.9995 doesn't end the timer, but 9 does.
    return now - start >= duration || now < start - 0.001f;
}

std::string TimeTools::returnTimeInMinutesSecondsFormat(int seconds) {
    // UnitOf(2) brings the blank between the parts, while LastUnitOf trims the end.
    return fmt::format("{}{}{}{}", std::min(seconds / 60, 999), UnitOf(2), seconds % 60, LastUnitOf(3));
}

std::string TimeTools::returnTimeInHoursMinutesSecondsFormat(int seconds, bool blankBeforeSecondsUnit) {
    Duration time(seconds);
    // Days are folded into the hours: 93,600 seconds are 26 hours.
    int hours = time.days * 24 + time.hours;
    std::string text;
    if (hours >= 1) text += fmt::format("{}{}", std::min(hours, 999), UnitOf(1));
    if (time.minutes >= 1) text += fmt::format("{}{}", time.minutes, LastUnitOf(2));
    // Reached with neither hours nor minutes, so 0 still gives a text.
    if (text.empty()) text = fmt::format("{}{}{}", time.seconds, blankBeforeSecondsUnit ? " " : "", LastUnitOf(3));
    return text;
}

std::string TimeTools::returnTimeInDaysHoursMinutesSecondsFormat(int seconds) {
    Duration time(seconds);
    // From one day on, minutes and seconds are dropped.
    if (time.days < 1) return returnTimeInHoursMinutesSecondsFormat(seconds);
    std::string text = fmt::format("{}{}", std::min(time.days, 999), UnitOf(0));
    if (time.hours >= 1) text += fmt::format("{}{}", time.hours, LastUnitOf(1));
    return text;
}

std::string TimeTools::returnTimeInHoursMinutesSecondsFormat_SeparatedByColons(int seconds) {
    Duration time(seconds);
    // The parts carry the sign, so it is written once in front and removed from each: -3661 gives
    // "-01:01:01", and 90061 gives "1.01:01:01".
    std::string days = time.days == 0 ? "" : fmt::format("{}.", std::abs(time.days));
    return fmt::format("{}{}{:02}:{:02}:{:02}", seconds < 0 ? "-" : "", days, std::abs(time.hours), std::abs(time.minutes),
                       std::abs(time.seconds));
}

}  // namespace game
