/*
 * Measures what it costs to resume 1,000 waiting routines in one frame.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Time.h"
#include "engine/routine/Routine.h"

namespace engine {
namespace {

// Never ends by itself, so the number of routines stays the same in each round. The counter must
// outlive the last step, as the routine keeps its pointer.
Routine Endless(int* steps) {
    while (true) {
        ++*steps;
        co_await NextFrame();
    }
}

// A frame of 1,000 routines that wait one frame.
void RoutinesOfAFrame(benchmark::State& state) {
    RoutineScheduler scheduler;
    int steps = 0;
    for (int i = 0; i < 1000; i++) scheduler.Start(Endless(&steps));
    for (auto _ : state) {
        Time::Advance(1 / 60.0f);
        RoutineScheduler::RunAll(Segment::Frame);
    }
    benchmark::DoNotOptimize(steps);
}
BENCHMARK(RoutinesOfAFrame)->Name("Routines");

}  // namespace
}  // namespace engine
