/*
 * Measures one OnUpdate of the main object. It is called directly and not through a frame, so the
 * other components' work doesn't count.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "game/app/Main.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/ResLoadBase.h"

namespace game {
namespace {

// The main object's work in a frame in which nothing special happens.
void Tick(benchmark::State& state) {
    DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
    // Gives each of the five static loaders an object before Main runs, so that none of them is
    // null in its update.
    for (auto* group : {&ResLoadBase::asyncLoadQueue, &ResLoadBase::bundleAudio, &ResLoadBase::bundleConfig,
                        &ResLoadBase::bundleIngame, &ResLoadBase::mainmenuRes})
        *group = std::make_unique<BundleLoader>("none");
    Node::Make("Resources")->Add<ResLoadBase>();
    auto* main = Node::Make("Main")->Add<Main>();
    for (auto _ : state) {
        Time::Advance(1 / 60.0f);
        main->OnUpdate();
    }
    World::Quit();
}
BENCHMARK(Tick);

}  // namespace
}  // namespace game
