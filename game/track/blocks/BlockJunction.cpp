#include "game/track/blocks/BlockJunction.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

BlockJunction::BlockJunction(const std::vector<TrackDirection>&) {}

void BlockJunction::SetRoute(TrackDirection, float, float) {}

void BlockJunction::AdvanceRoute(TrackDirection, float) {}

float BlockJunction::StartRoute(TrackDirection) const {
    return {};
}

void BlockJunction::SetBlockGenY(TrackDirection, float) {}

const JunctionRoute* BlockJunction::Find(TrackDirection) const {
    return {};
}

}  // namespace game
