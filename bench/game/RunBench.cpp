#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/core/Time.h"
#include "engine/graphics/Graphics.h"
#include "engine/platform/Application.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "game/Types.h"
#include "game/app/Loading.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/LevelService.h"

namespace game {
namespace {

struct Wishes final : DebugService {
    SiteId site = SiteId::None;
    int GetSiteRestriction() const override { return 1 << static_cast<int>(site); }
    SiteId GetStartingSite() const override { return site; }
};

// The real game from its start: free runs of somebody whom nothing stops.
class Run {
public:
    Run() {
        Frame::Join(Phase::Draw, [this] { drawBegins = Now(), ownBeforeDrawing = OwnSeconds(); });
        std::filesystem::path folder = std::filesystem::temp_directory_path() / "hoppla-bench";
        std::filesystem::remove_all(folder);
        setenv("XDG_DATA_HOME", folder.c_str(), true);
        Application::SetName("hoppla", "bench");
        RegisterGameTypes();
        Engine::Start({.headless = true, .width = 540, .height = 960, .fixedStep = true, .seed = 1});
        Frame::Join(Phase::Draw, [this] {
            glFinish();
            drawing = Now() - drawBegins, ownInDrawing = OwnSeconds() - ownBeforeDrawing;
        });
        Scenes::Load(Loading::FirstScene);
        PlayUntil([] { return Main::instance && Main::instance->GetGameState() == GameState::Game; });
        Settings::instance->featuresAssetBase->Immortal = true;
        DebugService::Use(&wishes);
    }

    // Until he runs there, with pools that are warm.
    void Begin(SiteId site) {
        wishes.site = site;
        Main::instance->loadMenu("1", GameState::Game);
        PlayUntil([] { return !LevelService::Get().IsInitialized(); });
        PlayUntil([] { return LevelService::Get().IsInitialized(); });
        for (int frame = 0; frame < 300; frame++) NextFrame();
    }

    void NextFrame() {
        const double begin = OwnSeconds();
        Time::Advance(1 / 60.0f);
        Frame::Run();
        rest = OwnSeconds() - begin - ownInDrawing;
    }

    // Of the last frame: what drawing took, and what all else did, in which other programs don't count.
    double drawing = 0, rest = 0;  // seconds

private:
    static double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }
    static double OwnSeconds() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
    }
    template <class Condition>
    void PlayUntil(Condition&& isSo) {
        while (!isSo()) NextFrame();
    }

    Wishes wishes;
    double drawBegins = 0, ownBeforeDrawing = 0, ownInDrawing = 0;
};

// All phases but drawing, with the blocks that are built meanwhile; and what the camera sees.
void RunThrough(benchmark::State& state) {
    static Run run;
    const auto site = static_cast<SiteId>(state.range(0));
    state.SetLabel(NameOf(site));
    run.Begin(site);
    std::vector<double> rest, drawing;
    Graphics::Counts most;
    for (auto _ : state) {
        run.NextFrame();
        state.SetIterationTime(run.rest);
        rest.push_back(run.rest * 1e3), drawing.push_back(run.drawing * 1e3);
        const Graphics::Counts counts = Graphics::GetCounts();
        most.calls = std::max(most.calls, counts.calls), most.triangles = std::max(most.triangles, counts.triangles);
    }
    std::ranges::sort(rest), std::ranges::sort(drawing);
    state.counters["median_ms"] = rest[rest.size() / 2];
    state.counters["worst_ms"] = rest.back();
    state.counters["drawing_ms"] = drawing[drawing.size() / 2];
    state.counters["calls"] = most.calls;
    state.counters["triangles"] = most.triangles;
}

void AllPlaces(benchmark::internal::Benchmark* benchmark) {
    for (int site = 1; site < static_cast<int>(SiteId::COUNT); site++)
        if (NameOf(static_cast<SiteId>(site)).find("Reserved") == std::string::npos) benchmark->Arg(site);
}
BENCHMARK(RunThrough)->Apply(AllPlaces)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(900);

}  // namespace
}  // namespace game
