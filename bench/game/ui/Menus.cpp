// Opening a popup, the panel with the most parts of its own: all work of the program but drawing, and the longest frame of it;
// and a menu in which nothing happens.
#include <benchmark/benchmark.h>

#include <chrono>

#include "bench/game/ui/MenuStage.h"

namespace game {
namespace {

using Milliseconds = std::chrono::duration<double, std::milli>;

double TimeOf(const std::function<void()>& work) {
    auto start = std::chrono::steady_clock::now();
    work();
    return Milliseconds(std::chrono::steady_clock::now() - start).count();
}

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

// What a panel needs is read and decoded beside the frame, by other threads.
void OpenPanel(benchmark::State& state) {
    Prepare();
    double longest = 0;
    for (auto _ : state) {
        double all = 0;
        GUIPanels::instance->ShowGUIPopupAsync(PopupType::OutOfEnergy, "", "", "", {}, false);
        for (int i = 0; i < 20; i++) {
            double frame = TimeOf(MenuStage::RunFrame);
            all += frame;
            longest = std::max(longest, frame);
        }
        state.SetIterationTime(all / 1000);
        ClosePanels();
    }
    state.counters["longest_frame_ms"] = longest;
}
BENCHMARK(OpenPanel)->UseManualTime()->Unit(benchmark::kMillisecond);

void OpenPanelAtOnce(benchmark::State& state) {
    Prepare();
    for (auto _ : state) {
        state.SetIterationTime(TimeOf([] { GUIPanels::instance->ShowGUIPanel(PanelId::UiCanvas_Popup); }) / 1000);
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
