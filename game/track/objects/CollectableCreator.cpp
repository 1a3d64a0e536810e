#include "game/track/objects/CollectableCreator.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

const std::vector<CollectableCreator::AvailableCollectable>* CollectableCreator::GetAvailableCollectables(MissionType) const {
    return {};
}

LaneObjectType CollectableCreator::RandomizeCollectable(const std::vector<AvailableCollectable>&, uint8_t, LaneObjectType) {
    return {};
}

}  // namespace game
