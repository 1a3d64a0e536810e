#include "game/track/grid/PathSliceBuilder.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

auto PathSliceBuilder::GetRowColFromWorldPos(const Vector3&) const -> Place {
    return {};
}

Vector3 PathSliceBuilder::WorldPositionFromRowCol(int, int, float) {
    return {};
}

void PathSliceBuilder::ResetToNewYHeight(float) {}

void PathSliceBuilder::ResetToNewYHeightAndZPos(float, float) {}

void PathSliceBuilder::OnCreate() {}

void PathSliceBuilder::OnStart() {}

void PathSliceBuilder::OnUpdate() {}

void PathSliceBuilder::NextCell() {}

bool PathSliceBuilder::BuildCellStep(int, int) {
    return {};
}

void PathSliceBuilder::CollectSpans(CellState&, int, float) {}

void PathSliceBuilder::AddSpans(CellState&, float) {}

}  // namespace game
