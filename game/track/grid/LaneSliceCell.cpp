#include "game/track/grid/LaneSliceCell.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void LaneSliceCell::Reset(float, SliceFieldType) {}

void LaneSliceCell::AddSlice(SliceFieldType, float, ForcedMove, float) {}

void LaneSliceCell::ExtendCurrentSlice(float) {}

const PathSlice* LaneSliceCell::SliceAt(float) const {
    return {};
}

int LaneSliceCell::FindSliceIndexAtZ(float) const {
    return {};
}

int LaneSliceCell::FirstSliceIndex() const {
    return {};
}

}  // namespace game
