/*
 * Plays the real game without a display and measures its frames. One Run starts the engine and is
 * shared by both benchmarks; Begin brings it to a place, and NextFrame plays one step and splits
 * its cost into drawing and the rest. Callbacks on both sides of the engine's own drawing take the
 * times for that. RunThrough looks at each place by itself, ChangePlaces at the passage between
 * them, and both report the rest as the time of a round.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/platform/Application.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "game/Types.h"
#include "game/app/Loading.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/LevelService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"

namespace game {
namespace {

// Tells the game where to run: site 3 gives the mask 1 << 3 = 8, None gives 0.
struct Wishes final : DebugService {
    SiteId site = SiteId::None;
    int GetSiteRestriction() const override { return site == SiteId::None ? 0 : 1 << static_cast<int>(site); }
    SiteId GetStartingSite() const override { return site; }
};

// The real game from its start: free runs of somebody whom nothing stops.
class Run {
public:
    Run() {
        // Joined before Engine::Start, and its partner after it, so the two enclose the drawing
        // that the engine joins in between. Moving either one would change what counts as drawing.
        Frame::Join(Phase::Draw, [this] { drawBegins = Now(), ownBeforeDrawing = OwnSeconds(); });
        std::filesystem::path folder = std::filesystem::temp_directory_path() / "hoppla-bench";
        // An emptied folder, so that no save of an earlier run changes the start.
        std::filesystem::remove_all(folder);
        setenv("XDG_DATA_HOME", folder.c_str(), true);
        Application::SetName("hoppla", "bench");
        RegisterGameTypes();
        // The fixed step and seed help to make runs comparable.
        Engine::Start({.headless = true, .width = 540, .height = 960, .fixedStep = true, .seed = 1});
        Frame::Join(Phase::Draw, [this] {
            // Without the wait, drawing still under way would be missing from the time.
            glFinish();
            drawing = Now() - drawBegins, ownInDrawing = OwnSeconds() - ownBeforeDrawing;
        });
        Scenes::Load(Loading::FirstScene);
        PlayUntil([] { return Main::instance && Main::instance->GetGameState() == GameState::Game; });
        Settings::instance->featuresAssetBase->Immortal = true;
        DataHandler::instance->UnlockSites();
        DebugService::Use(&wishes);
    }

    // The engine is started on the first call only. The callbacks keep this and DebugService keeps
    // a pointer to wishes, so the object must stay in place.
    static Run& Get() {
        static Run run;
        return run;
    }

    // Until he runs there, with pools that are warm. None: anywhere, and from there through all places.
    void Begin(SiteId site) {
        // Set before the menu is loaded, so that the new level can find the wish.
        wishes.site = site;
        Main::instance->loadMenu("1", GameState::Game);
        // First waits for the old level to go. Without this the next wait could be over at once,
        // on the level that is being left.
        PlayUntil([] { return !LevelService::Get().IsInitialized(); });
        PlayUntil([] { return LevelService::Get().IsInitialized(); });
        // 300 frames are 5 seconds of play.
        for (int frame = 0; frame < 300; frame++) NextFrame();
    }

    void NextFrame() {
        const double begin = OwnSeconds();
        Time::Advance(1 / 60.0f);
        Frame::Run();
        // ownInDrawing was set by the second callback during Frame::Run. With 9 ms of processor
        // time in the frame and 4 of them in drawing, rest is 5 ms.
        rest = OwnSeconds() - begin - ownInDrawing;
    }

    // Of the last frame: what drawing took, and what all else did, in which other programs don't count.
    double drawing = 0, rest = 0;  // seconds

private:
    static double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }
    // Processor time of the calling thread alone, so work on other threads isn't in it either.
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

// Bytes in use from malloc's arenas plus those in blocks that it mapped singly.
size_t Held() {
    const struct mallinfo2 memory = mallinfo2();
    return memory.uordblks + memory.hblkhd;
}

// All phases but drawing, with the blocks that are built meanwhile; and what the camera sees.
void RunThrough(benchmark::State& state) {
    Run& run = Run::Get();
    const auto site = static_cast<SiteId>(state.range(0));
    state.SetLabel(NameOf(site));
    run.Begin(site);
    std::vector<double> rest, drawing;
    Graphics::Counts most;
    for (auto _ : state) {
        run.NextFrame();
        // UseManualTime makes this the reported time, so drawing stays out of it.
        state.SetIterationTime(run.rest);
        rest.push_back(run.rest * 1e3), drawing.push_back(run.drawing * 1e3);
        const Graphics::Counts counts = Graphics::GetCounts();
        most.calls = std::max(most.calls, counts.calls), most.triangles = std::max(most.triangles, counts.triangles);
    }
    std::ranges::sort(rest), std::ranges::sort(drawing);
    // Sorted above, so the middle entry is the median and the last the worst: with 900 frames,
    // entries 450 and 899.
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

// At full speed through all places and back to the first: the same phases while one ends and the next begins, and what that
// leaves in memory.
void ChangePlaces(benchmark::State& state) {
    Run& run = Run::Get();
    // Short stretches make the places change often. The values stay so for the rest of the
    // process, and RunThrough, registered earlier, is meant to have run by then.
    for (SiteValue& values : ResLoad::instance->GeneralConfigs->siteValues.sites)
        values.quickChangeDistance = 150, values.distance = 300;
    run.Begin(SiteId::None);
    // Taken after Begin, which loads the level again.
    const LevelController& level = *LevelController::instance;
    const size_t held = Held();
    SiteId place = level.CurrentSite();
    int changes = 0, frame = 0;
    double worst = 0;
    for (auto _ : state) {
        // Set in each round, so that the game's own changes of speed don't last.
        level.MainCharacterController->SetSpeed(4);
        // Few pictures are enough to bring everything to the graphics card.
        for (Camera* camera : World::All<Camera>()) camera->SetEnabled(frame % 8 == 0);
        frame++;
        run.NextFrame();
        state.SetIterationTime(run.rest);
        worst = std::max(worst, run.rest * 1e3);
        changes += std::exchange(place, level.CurrentSite()) != place;
    }
    state.counters["changes"] = changes;
    state.counters["worst_ms"] = worst;
    // Turned into doubles before the subtraction: unsigned sizes would wrap around if less were
    // held at the end.
    state.counters["more_held_mb"] = (static_cast<double>(Held()) - static_cast<double>(held)) / (1 << 20);
}
// 8,500 frames are about 142 seconds of play.
BENCHMARK(ChangePlaces)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(8500);

}  // namespace
}  // namespace game
