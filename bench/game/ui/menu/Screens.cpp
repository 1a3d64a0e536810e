// The screens of the menu, each opened for the first time: the work of all threads without drawing, and the longest frame.
#include <benchmark/benchmark.h>

#include "bench/game/ui/MenuStage.h"
#include "game/render/Types.h"
#include "game/runner/Types.h"
#include "game/track/LevelController.h"
#include "game/ui/menu/Types.h"
#include "game/ui/menu/UiCanvas_Home.h"

namespace game {
namespace {

void OpenScreen(benchmark::State& state, PanelId panel) {
    static const bool prepared = [] {
        Application::SetName("hoppla-bench", "0");
        MenuStage::RegisterTypes();
        RegisterRenderTypes();
        RegisterRunnerTypes();
        RegisterMenuTypes();
        MenuStage::JoinFrame();
        MenuStage::Build();
        LevelController::InstantiatePlayer(CharacterType::Dovrin, AccessoryType::COUNT, false);  // as in the menu
        return true;
    }();
    (void)prepared;
    double longestFrame = 0;
    for (auto _ : state) {
        double work = MenuStage::WorkOf(
            [&] {
                PanelArgs args = panel == PanelId::UiCanvas_Home ? UiCanvas_Home::GetArgs(PanelId::None) : PanelArgs();
                GUIPanels::instance->ShowGuiPanelAsync(panel, args);
                for (int i = 0; i < 30; i++) longestFrame = std::max(longestFrame, MenuStage::WorkOf(MenuStage::RunFrame));
            },
            CLOCK_PROCESS_CPUTIME_ID);
        state.SetIterationTime(work);
        if (!GUIPanels::instance->GetInstance(panel)) state.SkipWithError("the screen didn't open");
    }
    state.counters["longest_frame_ms"] = longestFrame * 1000;
}
#define SCREEN(name) \
    BENCHMARK_CAPTURE(OpenScreen, name, PanelId::UiCanvas_##name)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond)
SCREEN(Home);
SCREEN(Settings);
SCREEN(RateMe);
SCREEN(QuitMenu);
SCREEN(CharacterSelect);
SCREEN(CharacterUpgrade);
SCREEN(StuntUpgrade);

}  // namespace
}  // namespace game
