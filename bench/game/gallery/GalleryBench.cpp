/*
 * Times frames of the gallery scene, split into drawing and all the rest, and counts the
 * allocations of both parts. Run hooks into both ends of the draw phase, and NextFrame takes the
 * drawing off the whole frame. Measure reads the results through member pointers. All benchmarks
 * share the one Run, so the scene carries over from one to the next: GalleryDrawCoins destroys it
 * and therefore comes last.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <atomic>
#include <chrono>
#include <cstdlib>
#include <new>

#include "engine/Engine.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/platform/Application.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"
#include "game/config/GameConstants.h"
#include "game/foundation/ResLoadBase.h"
#include "game/gallery/Types.h"

using namespace engine;

namespace {

// Atomic, since an allocation on any thread counts, not only those of the thread that runs the
// frames.
std::atomic<int64_t> allocations = 0;

}  // namespace

// This replaces the operator for the whole program. Memory comes from malloc here, so both forms
// of delete below have to give it back with free.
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

using Clock = std::chrono::steady_clock;
double Since(Clock::time_point start) {
    return std::chrono::duration<double>(Clock::now() - start).count();
}

// The gallery runs by itself, at 540 x 960, without a display.
class Run {
public:
    Run() {
        // Handlers of a phase run in the order in which they join. This one joins before the
        // engine starts and so runs ahead of the engine's drawing; the one that joins after the
        // start runs behind it.
        Frame::Join(Phase::Draw, [this] {
            drawBegins = Clock::now();
            drawAllocations = allocations;
        });
        Application::SetName("hoppla", "bench");
        game::GameConstants::NameLayers();
        RegisterEngineTypes();
        game::RegisterGalleryTypes();
        Engine::Start({.headless = true, .width = 540, .height = 960, .fixedStep = true, .seed = 1});
        Frame::Join(Phase::Draw, [this] {
            // Waits until the graphics commands are carried out; otherwise the time would cover
            // little more than handing them over.
            glFinish();
            drawing = Since(drawBegins);
            // Until here the field held the count at the start of drawing; now it becomes the
            // difference.
            drawAllocations = allocations - drawAllocations;
        });
        RoutineHandle opening = Routines().Start(game::ResLoadBase::LoadBuiltinAssetBundles());
        while (opening.IsRunning()) NextFrame();
        game::ResLoadBase::LoadBundledScene("Gallery");
        for (int i = 0; i < 120; i++) NextFrame();
    }

    void NextFrame() {
        int64_t before = allocations;
        Clock::time_point start = Clock::now();
        Time::Advance(1 / 60.0f);
        Frame::Run();
        // Drawing was set during Frame::Run by the second handler. A frame of 5 ms with 2 ms of
        // drawing leaves a rest of 3 ms.
        rest = Since(start) - drawing;
        restAllocations = allocations - before - drawAllocations;
    }

    // Of the last frame: what drawing took, and all else.
    double drawing = 0, rest = 0;  // seconds
    int64_t drawAllocations = 0, restAllocations = 0;

private:
    Clock::time_point drawBegins;
};

Run& TheRun() {
    static Run run;
    return run;
}

// Where others use the machine too, the median and the best say more than the mean.
void Measure(benchmark::State& state, double Run::*seconds, int64_t Run::*made) {
    Run& run = TheRun();
    std::vector<double> times;
    int quiet = 0;
    for (auto _ : state) {
        run.NextFrame();
        state.SetIterationTime(run.*seconds);
        // Growing the vector may allocate too, but NextFrame has taken its counts by then.
        times.push_back(run.*seconds * 1e6);
        quiet += run.*made == 0;
    }
    std::ranges::sort(times);
    state.counters["median_us"] = times[times.size() / 2];
    state.counters["best_us"] = times[0];
    state.counters["without_allocation"] = static_cast<double>(quiet) / static_cast<double>(times.size());
}

// All phases but drawing. Only the start of a sound allocates.
void GalleryFrame(benchmark::State& state) {
    Measure(state, &Run::rest, &Run::restAllocations);
}
BENCHMARK(GalleryFrame)->UseManualTime()->Unit(benchmark::kMicrosecond)->Iterations(600);

void GalleryDraw(benchmark::State& state) {
    Measure(state, &Run::drawing, &Run::drawAllocations);
    state.counters["calls"] = Graphics::GetCounts().calls;
    state.counters["triangles"] = Graphics::GetCounts().triangles;
}
BENCHMARK(GalleryDraw)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(300);

// 200 coins take one call, their shadows another.
void GalleryDrawCoins(benchmark::State& state) {
    Run& run = TheRun();
    // The loop goes over a copy, because destroying a root changes the world's own list.
    for (Node* root : std::vector(World::Roots())) DestroyNow(root);
    Node::Make("Camera")->Add<Camera>();
    auto coin = game::ResLoadBase::LoadBundleAsset<Template>("Prefabs/Gallery/Pieces/Coin", ".prefab", 0);
    // Two layers of 10 x 10 coins, at depths 14 and 15. Coin 137 gets x = 7 - 4.5 = 2.5, y = 3 -
    // 4.5 = -1.5 and z = 15.
    for (int i = 0; i < 200; i++) Instantiate(coin, Vector3(i % 10 - 4.5f, i / 10 % 10 - 4.5f, 14 + i / 100), NoRotation);
    for (auto _ : state) {
        run.NextFrame();
        state.SetIterationTime(run.drawing);
    }
    state.counters["calls"] = Graphics::GetCounts().calls;
}
BENCHMARK(GalleryDrawCoins)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(50);

}  // namespace
