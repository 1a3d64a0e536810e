// An event on its way through both layers of the publisher, while nobody listens.
#include <benchmark/benchmark.h>

#include "engine/assets/Types.h"
#include "engine/platform/Application.h"
#include "game/app/GameSetting.h"
#include "game/app/Types.h"
#include "game/foundation/DebugLog.h"
#include "game/sdk/OrvaneSdk.h"
#include "game/sdk/Types.h"
#include "game/sdk/pelo/Types.h"

namespace game {
namespace {

// The event carries four pairs of a name and a value, of text, whole and floating-point numbers.
// The list is built anew in each iteration, so building it is part of the measure.
void ReportToPublisher(benchmark::State& state) {
    Application::SetName("hoppla-bench", "0");
    RegisterAssetTypes();
    RegisterAppTypes();
    RegisterSdkTypes();
    RegisterPeloTypes();
    DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
    Node::Make("Setting")->Add<GameSetting>();
    // Taken before the loop, so that getting the instance isn't measured.
    OrvaneSdk& sdk = OrvaneSdk::Instance();
    for (auto _ : state)
        sdk.DoEventMultiple("LevelEnd", {"scene", "Death", "level_num", 12, "Is_endless", "False", "game_time", 63.25f});
}
BENCHMARK(ReportToPublisher);

}  // namespace
}  // namespace game
