// The screens of the menu, each opened for the first time: the work of all threads without drawing, the longest frame, and a
// frame in which nothing happens any more.
#include <benchmark/benchmark.h>

#include "bench/game/ui/MenuStage.h"
#include "game/render/Types.h"
#include "game/runner/Types.h"
#include "game/track/LevelController.h"
#include "game/ui/menu/Types.h"
#include "game/ui/menu/missions/UiCanvas_MissionJournal.h"
#include "game/ui/menu/shop/UiCanvas_OfferView.h"

namespace game {
namespace {

// The static local runs its initializer only once, in whichever benchmark comes first; later calls
// find the stage ready. The additional types are registered before Build, and the player is made
// after it, when the stage stands.
void Prepare() {
    static const bool once = [] {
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
    (void)once;
}

void OpenScreen(benchmark::State& state, PanelId panel, const PanelArgs& args) {
    Prepare();
    double longestFrame = 0;
    for (auto _ : state) {
        double work = MenuStage::WorkOf(
            [&] {
                GUIPanels::instance->ShowGuiPanelAsync(panel, args);
                // 30 frames are half a second of game time, in which the panel can finish opening.
                // The outer measure adds up all threads, while this inner one sees only the main
                // thread, as a slow frame there is what a player would notice.
                for (int i = 0; i < 30; i++) longestFrame = std::max(longestFrame, MenuStage::WorkOf(MenuStage::RunFrame));
            },
            CLOCK_PROCESS_CPUTIME_ID);
        state.SetIterationTime(work);
        // The panel opens asynchronously, so only its instance shows that it did.
        if (!GUIPanels::instance->GetInstance(panel)) state.SkipWithError("the screen didn't open");
    }
    state.counters["longest_frame_ms"] = longestFrame * 1000;
    constexpr int frames = 300;
    // Five seconds of game time pass unmeasured, so that opening animations can end before the
    // resting frames are timed.
    for (int i = 0; i < frames; i++) MenuStage::RunFrame();
    // Seconds for 300 frames become milliseconds for one: 0.6 seconds give 2 ms.
    state.counters["resting_frame_ms"] = MenuStage::WorkOf([] {
                                             for (int i = 0; i < frames; i++) MenuStage::RunFrame();
                                         }) *
                                         1000 / frames;
}
// Of all offers the one with the largest pictures.
PanelArgs HeroOffer() {
    // Only the fields that choose this offer and its layout are set; the others keep their
    // defaults.
    ShopItem offer;
    offer.nonConsumableSaveValue = FlagValueKey::Offer_RizoZazBundle_Bought;
    offer.layoutType = OfferLayoutType::OfferLayout_HeroLeague;
    return UiCanvas_OfferView::GetArgs(offer, false, PanelId::None);
}

// The name serves twice: Home names the benchmark and, pasted together, PanelId::UiCanvas_Home.
// There is one iteration, since a second would no longer be a first opening. The arguments are
// evaluated when the benchmark runs, not when it is registered.
#define SCREEN_WITH(name, args)                                         \
    BENCHMARK_CAPTURE(OpenScreen, name, PanelId::UiCanvas_##name, args) \
        ->UseManualTime()                                               \
        ->Iterations(1)                                                 \
        ->Unit(benchmark::kMillisecond)
#define SCREEN(name) SCREEN_WITH(name, PanelArgs())
SCREEN(Home);
SCREEN(Settings);
SCREEN(RateMe);
SCREEN(QuitMenu);
SCREEN(CharacterSelect);
SCREEN(CharacterUpgrade);
SCREEN(StuntUpgrade);
SCREEN(MissionJournal);
SCREEN(DailyMissions);
SCREEN(AvailableChests);
SCREEN(MissionRewards);
SCREEN(MissionArea);
SCREEN(Shop);
SCREEN(AgeGate);
SCREEN_WITH(OfferView, HeroOffer());
SCREEN(WheelOfFortune);
SCREEN(Leaderboards);
SCREEN(LoginCalendar);

// All of its chapters have come in. With `way` the player turns the wheel by as much in each frame.
void Journal(benchmark::State& state, float way) {
    Prepare();
    GUIPanels::instance->ShowGuiPanelAsync(PanelId::UiCanvas_MissionJournal);
    for (int i = 0; i < 30; i++) MenuStage::RunFrame();
    // Taken only after the 30 frames, as the journal's instance has to exist by then.
    auto& view = *GUIPanels::instance->GetInstance<UiCanvas_MissionJournal>()->ScrollRect;
    for (int i = 0; i < 60; i++) {
        // Jumps between both ends of the list, four frames at each: frames 0 to 3 at 1, 4 to 7 at
        // 0, then again from 8.
        view.SetPosition({0, i % 8 < 4 ? 1.0f : 0.0f});
        MenuStage::RunFrame();
    }
    for (auto _ : state) {
        if (way != 0) view.OnWheel(view.Position().y > 0.9f ? -std::abs(way) : view.Position().y < 0.1f ? std::abs(way) : way);
        MenuStage::RunFrame();
    }
    state.counters["missions"] = static_cast<double>(view.node->GetAllBelow<MissionElementTemplate>(true).size());
}
// With 0 the wheel isn't touched in the loop, so this times the journal at rest.
BENCHMARK_CAPTURE(Journal, resting, 0.0f)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Journal, scrolled, 0.5f)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
