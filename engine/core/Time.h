// The frame's times. All but the live clocks stand still within a frame. Seconds.
#pragma once

#include <cstdint>

namespace engine {

class Time {
public:
    // Since the last frame; scaled = min(true length, MaximumDelta) x Scale.
    static float Delta();
    static float UnscaledDelta();
    // Since the start.
    static double Now();
    static double UnscaledNow();
    static int64_t FrameCount();

    // 0 and up; counts from the next frame.
    static float Scale();
    static void SetScale(float scale);
    static float MaximumDelta();
    // Only a stored number: physics has no step of its own.
    static float PhysicsStep();
    static void SetPhysicsStep(float seconds);

    // A live clock since the start. Any thread.
    static double RealNow();
    // For frames at fixed steps: from now on RealNow isn't live, but goes on with them, and a little with each look from the main
    // thread. So each run does as much as any other in its slices of time, however fast the machine is. Whoever works beside the
    // frames has them wait for it then.
    static void FollowFrames();
    static bool FollowsFrames();

    // Called by the frame loop: begins a frame that lasted `seconds`. Measured by the live clock without a word.
    static void Advance();
    static void Advance(float seconds);
    // Back to the start, for tests.
    static void Reset();
};

// Wall clocks, from any thread, in ticks of 100 ns since 0001-01-01 00:00.
class Clock {
public:
    static constexpr int64_t TicksPerSecond = 10'000'000;

    static int64_t UtcTicks();
    static int64_t LocalTicks();

    // Tests and the debug window may turn the clock: both readings then lie this much ahead.
    static void SetOffset(int64_t ticks);
};

}  // namespace engine
