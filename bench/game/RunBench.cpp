#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <chrono>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/core/Time.h"
#include "engine/graphics/Graphics.h"
#include "engine/platform/Application.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "game/Types.h"
#include "game/app/Loading.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/LevelService.h"

namespace game {
namespace {

// The real game from its start: a free run of somebody whom nothing stops, at full speed and with pools that are warm.
class Run {
public:
    Run() {
        Frame::Join(Phase::Draw, [this] { drawBegins = Clock::now(); });
        std::filesystem::path folder = std::filesystem::temp_directory_path() / "hoppla-bench";
        std::filesystem::remove_all(folder);
        setenv("XDG_DATA_HOME", folder.c_str(), true);
        Application::SetName("hoppla", "bench");
        RegisterGameTypes();
        Engine::Start({.headless = true, .width = 540, .height = 960, .fixedStep = true, .seed = 1});
        Frame::Join(Phase::Draw, [this] {
            glFinish();
            drawEnds = Clock::now();
        });
        Scenes::Load(Loading::FirstScene);
        PlayUntil([] { return Main::instance && Main::instance->GetGameState() == GameState::Game; });
        Settings::instance->featuresAssetBase->Immortal = true;
        Main::instance->loadMenu("1", GameState::Game);
        PlayUntil([] { return !LevelService::Get().IsInitialized(); });
        PlayUntil([] { return LevelService::Get().IsInitialized(); });
        for (int frame = 0; frame < 900; frame++) NextFrame();
    }

    void NextFrame() {
        Clock::time_point begin = Clock::now();
        Time::Advance(1 / 60.0f);
        Frame::Run();
        drawing = Seconds(drawEnds - drawBegins);
        rest = Seconds(Clock::now() - begin) - drawing;
    }

    // Of the last frame: what drawing took, and all else.
    double drawing = 0, rest = 0;  // seconds

private:
    using Clock = std::chrono::steady_clock;
    static double Seconds(Clock::duration duration) { return std::chrono::duration<double>(duration).count(); }
    template <class Condition>
    void PlayUntil(Condition&& isSo) {
        while (!isSo()) NextFrame();
    }

    Clock::time_point drawBegins, drawEnds;
};

Run& TheRun() {
    static Run run;
    return run;
}

void Measure(benchmark::State& state, double Run::*seconds) {
    std::vector<double> times;
    for (auto _ : state) {
        TheRun().NextFrame();
        state.SetIterationTime(TheRun().*seconds);
        times.push_back(TheRun().*seconds * 1e3);
    }
    std::ranges::sort(times);
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["99%_ms"] = times[times.size() * 99 / 100];
    state.counters["worst_ms"] = times.back();
}

// All phases but drawing, with the blocks that are built meanwhile.
void RunFrame(benchmark::State& state) {
    Measure(state, &Run::rest);
}
BENCHMARK(RunFrame)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1800);

void RunDraw(benchmark::State& state) {
    Measure(state, &Run::drawing);
    state.counters["calls"] = Graphics::GetCounts().calls;
    state.counters["triangles"] = Graphics::GetCounts().triangles;
}
BENCHMARK(RunDraw)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(300);

}  // namespace
}  // namespace game
