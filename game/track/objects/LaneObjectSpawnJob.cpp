#include "game/track/objects/LaneObjectSpawnJob.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

JobStatus LaneObjectSpawnJob::Run(FrameJobScheduler&) {
    return {};
}

void LaneObjectSpawnJob::SpawnGroup(Block&, const Entry&) {}

void LaneObjectSpawnJob::SpawnSingle(Block&, const Entry&) {}

LaneObject* LaneObjectSpawnJob::Take(ObjectPool&, Node*) const {
    return {};
}

auto LaneObjectSpawnJob::ChoosePowerup(const Entry&, float) const -> Choice {
    return {};
}

LaneObjectType LaneObjectSpawnJob::GetRunBonusCollectable() {
    return {};
}

}  // namespace game
