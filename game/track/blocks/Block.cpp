#include "game/track/blocks/Block.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void Block::SetData(const std::shared_ptr<PlacedBlock>&) {}

void Block::SetAsDefaultRoute() {}

void Block::SetupLaneObject(Node&, const BlockTemplate::LaneObject&, uint8_t, int, int) {}

int Block::ReturnCollectablesToPool(bool) {
    return {};
}

void Block::ReturnLaneObjectToPool(LaneObject&) {}

void Block::ChangeHidableCollectablesVisibility(const LaneObject*) {}

void Block::CheckAlreadyCollectedLetters(const std::string&, const LaneObject*) {}

void Block::RotateCollectables() {}

std::shared_ptr<ObjectPool> Block::GetObjectPool(LaneObjectType) {
    return {};
}

void Block::OnDestroy() {}

void Block::FixAllItemPositionsInPool() {}

void Block::CheckStuntMissed() {}

}  // namespace game
