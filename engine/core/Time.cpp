/*
 * Keeps the times of the frame, which Advance moves on, and the clocks that go on within a frame.
 * RealNow reads the steady clock while `counted` is Live, and otherwise `counted` itself. That one
 * and the clock's offset are atomic because other threads read them.
 */
#include "engine/core/Time.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <ctime>

#include "engine/core/MainThread.h"

namespace engine {

namespace {

using Steady = std::chrono::steady_clock;
constexpr int64_t TicksTo1970 = 621'355'968'000'000'000;

struct Times {
    float delta = 0, unscaledDelta = 0;
    double now = 0, unscaledNow = 0;
    int64_t frames = 0;
    float scale = 1, physicsStep = 0.02f;
    double lastFrame = 0;
};
Times times;
const Steady::time_point start = Steady::now();
constexpr double LookTime = 0.0001;  // seconds
constexpr double Live = -1;
std::atomic<double> counted = Live;  // what RealNow says when it follows the frames
std::atomic<int64_t> clockOffset = 0;

}  // namespace

float Time::Delta() {
    return times.delta;
}
float Time::UnscaledDelta() {
    return times.unscaledDelta;
}
double Time::Now() {
    return times.now;
}
double Time::UnscaledNow() {
    return times.unscaledNow;
}
int64_t Time::FrameCount() {
    return times.frames;
}
float Time::Scale() {
    return times.scale;
}
void Time::SetScale(float scale) {
    times.scale = std::max(scale, 0.0f);
}
float Time::MaximumDelta() {
    return 1.0f / 3;
}
float Time::PhysicsStep() {
    return times.physicsStep;
}
void Time::SetPhysicsStep(float seconds) {
    times.physicsStep = seconds;
}

double Time::RealNow() {
    if (!FollowsFrames()) return std::chrono::duration<double>(Steady::now() - start).count();
    // The little step lets a loop on the main thread that waits for time to pass come to an end: 1
    // ms takes about 10 looks. Looks from other threads add nothing, as their number differs from
    // run to run.
    if (IsMainThread()) counted = counted + LookTime;
    return counted;
}
void Time::FollowFrames() {
    counted = times.unscaledNow;
}
bool Time::FollowsFrames() {
    return counted != Live;
}

void Time::Advance() {
    double now = RealNow();
    double before = times.lastFrame;
    Advance(static_cast<float>(now - before));
    times.lastFrame = now;
}

void Time::Advance(float seconds) {
    times.unscaledDelta = seconds;
    // The cap comes before the scale: a frame of 1 s at scale 2 gives 0.67, while the unscaled
    // times take the full second.
    times.delta = std::min(seconds, MaximumDelta()) * times.scale;
    times.now += times.delta;
    times.unscaledNow += seconds;
    times.frames++;
    // Looks may have run ahead of the frames; the clock must not go back then.
    if (FollowsFrames()) counted = std::max<double>(counted, times.unscaledNow);
}

void Time::Reset() {
    times = {};
    counted = Live;
    // Has to come after `counted` is Live again, so that the next measured frame begins at the
    // live time and not at 0.
    times.lastFrame = RealNow();
}

int64_t Clock::UtcTicks() {
    auto since1970 = std::chrono::system_clock::now().time_since_epoch();
    return TicksTo1970 + std::chrono::duration_cast<std::chrono::nanoseconds>(since1970).count() / 100 + clockOffset;
}

int64_t Clock::LocalTicks() {
    int64_t utc = UtcTicks();
    time_t seconds = (utc - TicksTo1970) / TicksPerSecond;
    tm local{};
    localtime_r(&seconds, &local);
    // The offset is in seconds east of UTC, summer time included: one hour adds 36'000'000'000
    // ticks.
    return utc + local.tm_gmtoff * TicksPerSecond;
}

void Clock::SetOffset(int64_t ticks) {
    clockOffset = ticks;
}

}  // namespace engine
