#include "game/track/blocks/PlacedBlock.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void PlacedBlock::Place(LevelBlocks&, TrackDirection) {}

float PlacedBlock::EndZ() const {
    return {};
}

float PlacedBlock::GetLength() const {
    return {};
}

bool PlacedBlock::IsActivated() const {
    return {};
}

}  // namespace game
