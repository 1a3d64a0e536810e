// An event of the game's own analytics, while nobody listens.
#include <benchmark/benchmark.h>

#include "game/data/Reasons.h"
#include "game/foundation/DebugLog.h"
#include "game/sdk/analytics/Analytics.h"

namespace game {
namespace {

void ReportToAnalytics(benchmark::State& state) {
    DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
    Analytics analytics;
    analytics.Init(7, "");
    for (auto _ : state) {
        analytics.CurrencyGained(5, CurrencyGainReason::chest);
        benchmark::ClobberMemory();
    }
}
BENCHMARK(ReportToAnalytics);

}  // namespace
}  // namespace game
