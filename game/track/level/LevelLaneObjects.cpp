#include "game/track/level/LevelLaneObjects.h"

#include "game/track/LevelController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void LevelLaneObjects::DisableLaneObjectsInCurrentBlock(float) {}

void LevelLaneObjects::DisableLaneObjectsInCurrentBlockAsync(float, bool) {}

void LevelLaneObjects::ClearFlyingLaneObjects() {}

void LevelLaneObjects::SpawnCoinsFromObject(int, const Node&) {}

void LevelLaneObjects::FlyCoinToPosition(LaneObject&, const Vector3&, float) {}

void LevelLaneObjects::ShowStuntJumpTip(const Block&) {}

void LevelLaneObjects::CheckHidableCollectablesVisibility(const LaneObject*) {}

void LevelLaneObjects::CheckLettersFromBlocks(const LaneObject*) {}

void LevelLaneObjects::RotateAllCollectables() {}

LevelController& LevelLaneObjects::Controller() {
    return static_cast<LevelController&>(*this);
}

std::vector<Ref<LaneObject>> LevelLaneObjects::GetLaneObjectsInRange(float) {
    return {};
}

Vector3 LevelLaneObjects::AdjustCoinTargetPosition(LaneObject&, Vector3) {
    return {};
}

Routine LevelLaneObjects::DisableLaneObjectsRoutine(std::vector<Ref<LaneObject>>, float, bool) {
    co_return;
}

Routine LevelLaneObjects::SpawnCoinsRoutine(int, Vector3) {
    co_return;
}

Routine LevelLaneObjects::StuntJumpTipRoutine(std::vector<Ref<LaneAsset>>) {
    co_return;
}

}  // namespace game
