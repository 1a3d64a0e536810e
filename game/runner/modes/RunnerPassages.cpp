#include "game/runner/modes/RunnerPassages.h"

#include "game/runner/modes/BasicRunnerController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void RunnerPassages::EnteredLayerChanger(Lane, SiteId, int, float, LaneObject&) {}

void RunnerPassages::EnteredWormhole(SiteId, LaneObject&) {}

BasicRunnerController& RunnerPassages::Controller() {
    return static_cast<BasicRunnerController&>(*this);
}

Routine RunnerPassages::LayerChangeRampRoutine(SiteId, Lane, float, float, float, Ref<LaneObject>) {
    co_return;
}

Routine RunnerPassages::WormholeRoutine(SiteId, Ref<LaneObject>) {
    co_return;
}

}  // namespace game
