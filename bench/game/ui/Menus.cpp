// All popups, each opened for the first time: the work of all threads without drawing, and the longest frame; a panel that opens
// at once; and a menu in which nothing happens.
#include <benchmark/benchmark.h>

#include "bench/game/ui/MenuStage.h"

namespace game {
namespace {

void Prepare() {
    static const bool once = [] {
        Application::SetName("hoppla-bench", "0");
        MenuStage::RegisterTypes();
        MenuStage::JoinFrame();
        MenuStage::Build();
        return true;
    }();
    (void)once;
}

void ClosePanels() {
    GUIPanels::instance->CloseAllGUIPanels(PanelId::None, true);
    MenuStage::RunFrame();
}

void OpenPanel(benchmark::State& state) {
    Prepare();
    double longestFrame = 0, mostWork = 0;
    int type = 0;
    for (auto _ : state) {
        double work = MenuStage::WorkOf(
            [&] {
                GUIPanels::instance->ShowGUIPopupAsync(static_cast<PopupType>(++type), "Header", "Text", "x150", {}, false);
                for (int i = 0; i < 30; i++) longestFrame = std::max(longestFrame, MenuStage::WorkOf(MenuStage::RunFrame));
            },
            CLOCK_PROCESS_CPUTIME_ID);
        state.SetIterationTime(work);
        mostWork = std::max(mostWork, work);
        ClosePanels();
    }
    state.counters["longest_frame_ms"] = longestFrame * 1000;
    state.counters["most_work_ms"] = mostWork * 1000;
}
BENCHMARK(OpenPanel)->UseManualTime()->Iterations(static_cast<int>(PopupType::COUNT) - 1)->Unit(benchmark::kMillisecond);

// It has to be read first, with its pictures.
void OpenPanelAtOnce(benchmark::State& state) {
    Prepare();
    for (auto _ : state) {
        ResLoadBase::_instance->ClearCaches();
        std::shared_ptr<AssetRead> unloading = Assets::UnloadUnused();
        while (!unloading->IsDone()) MenuStage::RunFrame();
        state.SetIterationTime(MenuStage::WorkOf([] { GUIPanels::instance->ShowGUIPanel(PanelId::UiCanvas_Popup); }));
        ClosePanels();
    }
}
BENCHMARK(OpenPanelAtOnce)->UseManualTime()->Unit(benchmark::kMillisecond);

void RestingMenu(benchmark::State& state) {
    Prepare();
    GUIPanels::instance->ShowGUIPopupAsync(PopupType::OutOfEnergy, "", "", "", {}, false);
    for (int i = 0; i < 60; i++) MenuStage::RunFrame();
    for (auto _ : state) MenuStage::RunFrame();
    ClosePanels();
}
BENCHMARK(RestingMenu)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
