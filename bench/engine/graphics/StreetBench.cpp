/*
 * Measures whole frames of the street and counts the allocations in them. The replaced operator
 * new raises one counter for the whole program, and DrawStreet reads it before and after its loop.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <atomic>
#include <cstdlib>
#include <new>

#include "bench/engine/graphics/Street.h"
#include "engine/core/Time.h"
#include "engine/graphics/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"

using namespace engine;

namespace {
std::atomic<int64_t> allocations = 0;
}

// Atomic, as other threads allocate too. Memory comes from malloc, so both forms of delete must
// give it to free.
void* operator new(size_t size) {
    allocations++;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

namespace {

// A frame of a run at 540 x 960, in software, with smooth edges or without.
void DrawStreet(benchmark::State& state) {
    // Static, so the window and the scene are made once and serve both sample counts.
    static Street street(540, 960);
    Graphics::SetSamples(static_cast<int>(state.range(0)));
    auto run = [](int frames) {
        for (int i = 0; i < frames; i++) {
            for (Node* coin : street.coins) coin->SetLocalRotation(coin->LocalRotation() * AngleAxis(3, Up));
            street.runner->SetAngles({0, static_cast<float>(i % 20), 0});
            Time::Advance(1.0f / 60);
            Frame::Run();
        }
    };
    // Five frames in advance keep first-time work out of the count.
    run(5);
    int64_t before = allocations;
    for (auto _ : state) {
        run(1);
        // Waits until the picture is really drawn, or the time would cover only the handing over
        // of commands.
        glFinish();
    }
    state.counters["calls"] = Graphics::GetCounts().calls;
    state.counters["triangles"] = Graphics::GetCounts().triangles;
    state.counters["allocations"] = static_cast<double>(allocations - before) / static_cast<double>(state.iterations());
}
BENCHMARK(DrawStreet)->Arg(0)->Arg(4)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
