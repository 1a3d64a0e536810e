/*
 * Looks ahead along a grid of lanes and records which stretches are open and which are blocked.
 * OnUpdate works in fixed time steps and handles one cell a step: BuildCellStep casts a ray from
 * where that cell's last one ended, CollectSpans turns the hits into entries and exits, and
 * AddSpans writes them into the cell's slices. SpanList and HitBuffer are shared by the cells and
 * serve one ray at a time. A reset to a new z must set LimitNearZ before the cells are emptied,
 * since they start from it.
 */
#include "game/track/grid/PathSliceBuilder.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/physics/BoxCollider.h"
#include "game/config/GameConstants.h"
#include "game/foundation/DebugLog.h"
#include "game/track/level/LevelGeometry.h"
#include "game/track/objects/LevelTrigger.h"

namespace game {

namespace {

constexpr float SecondsAStep = 1 / 30.0f;
constexpr float ShortestRay = 10;

}  // namespace

void PathSliceBuilder::OnCreate() {
    Instance = this;
    SpanList.reserve(HitBuffer.size());
    // LaneInfos is indexed as row * CountCols + col, so a wrong size is logged and then corrected
    // to keep those indexes in range.
    if (LaneInfos.size() == CountRows * CountCols) return;
    DebugLog::LogError(node, fmt::format("The look-ahead grid needs {} lanes", CountRows * CountCols));
    LaneInfos.resize(CountRows * CountCols);
}

void PathSliceBuilder::OnStart() {
    ResetToNewYHeightAndZPos(LevelGeometry::GetGroundYPos(), FollowTargetZ);
}

void PathSliceBuilder::ResetToNewYHeightAndZPos(float y, float z) {
    LimitNearZ = z;
    ResetToNewYHeight(y);
}

void PathSliceBuilder::ResetToNewYHeight(float y) {
    YOffset = y;
    ScanRow = ScanCol = 0;
    HasBuiltSinceReset = false;
    for (int row = 0; row < CountRows; row++)
        for (int col = 0; col < CountCols; col++) {
            CellState& cell = MyLaneSlices[row][col];
            cell.frontZ = LimitNearZ;
            const LaneInfo& lane = LaneInfos.at(row * CountCols + col);
            cell.slices.Reset(LimitNearZ, lane.DefaultFieldType, lane.DefaultGroundType);
        }
}

PathSliceBuilder::Place PathSliceBuilder::GetRowColFromWorldPos(const Vector3& position) const {
    Place place{.row = 0, .col = static_cast<int>(LevelGeometry::GetClosestLane(position.x)) + 1};
    while (place.row < CountRows && LevelGeometry::GetGroundYPos() + LaneInfos.at(place.row * CountCols).Offset.y <= position.y)
        place.row++;
    if (place.row == CountRows) place.row = 1;
    return place;
}

Vector3 PathSliceBuilder::WorldPositionFromRowCol(int row, int col, float z) {
    float layers = static_cast<float>(std::max(row - 1, 1));
    return {LevelGeometry::GetLaneXPos(static_cast<Lane>(col - 1)),
            LevelGeometry::GetGroundYPos() + layers * LevelGeometry::LayerHeight(), z};
}

// ---------------------------------------------------------------------------------------------------- looking ahead

template <class... Parts>
void PathSliceBuilder::Trace(fmt::format_string<Parts...> text, Parts&&... parts) const {
    if (PrintDebugs) DebugLog::Log("PathSliceBuilder", DebugLevel::DLevel2, text, std::forward<Parts>(parts)...);
}

void PathSliceBuilder::OnUpdate() {
    if (DelaySeconds > 0) {
        DelaySeconds -= Time::Delta();
        return;
    }
    float step = SecondsAStep / std::max(SpeedFactor, 1.0f);
    // Time left over is carried to the next frame: 0.07 seconds at a SpeedFactor of 1 give two
    // steps and leave about 0.003. A factor of 2 halves the step; one below 1 doesn't lengthen it.
    for (StepAccumulator += Time::Delta(); StepAccumulator >= step; StepAccumulator -= step) {
        HasBuiltSinceReset |= BuildCellStep(ScanRow, ScanCol);
        // After a reset the scan stays on the first cell until a ray was cast there. From then on
        // it goes on even past cells that had nothing to do.
        if (HasBuiltSinceReset) NextCell();
    }
}

void PathSliceBuilder::NextCell() {
    if (++ScanRow < CountRows) return;
    ScanRow = 0;
    if (++ScanCol < CountCols) return;
    ScanCol = 0;
    // Moves after a full sweep, so the cells of one sweep drop old slices by the same limit. NaN
    // means no override.
    LimitNearZ = std::isnan(FollowTargetZOverride) ? FollowTargetZ : FollowTargetZOverride;
}

bool PathSliceBuilder::BuildCellStep(int row, int col) {
    CellState& cell = MyLaneSlices[row][col];
    // A row looks no further than the row before it has been scanned.
    float farZ = row > 0 ? std::min(LimitFarZ, MyLaneSlices[row - 1][col].frontZ) : LimitFarZ;
    if (farZ - cell.frontZ < ShortestRay) return false;
    // With frontZ at 50, farZ at 65 and a RayDistance of 40 the ray is 15 long. With less than
    // ShortestRay left, the cell has already given up its turn above.
    float length = std::min(RayDistance, farZ - cell.frontZ);
    const Vector2& offset = LaneInfos[row * CountCols + col].Offset;
    int count = Physics::Ray({offset.x, offset.y + YOffset, cell.frontZ}, Forward, length,
                             GameConstants::LayerMask_Ground | GameConstants::LayerMask_Trigger, HitBuffer);
    CollectSpans(count);
    Trace("row {} col {} countHit {} countSorted {}", row, col, count, SpanList.size());
    cell.frontZ += length;
    AddSpans(cell.slices, cell.frontZ);
    return true;
}

void PathSliceBuilder::CollectSpans(int hitCount) {
    SpanList.clear();
    for (const Hit& hit : std::span(HitBuffer).first(hitCount)) {
        // A ray reports where it enters, so the exit is read from the collider's box and may lie
        // beyond the ray's end.
        ColliderSpan span{.EntryZ = hit.point.z, .ExitZ = hit.collider->WorldBounds().max.z, .ForceChange = ForcedMove::None};
        int layer = hit.collider->node->Layer();
        if (layer == GameConstants::layer_Trigger) {
            auto* trigger = hit.collider->Get<LevelTrigger>();
            if (trigger && trigger->sliceBuilderIgnore) continue;
            span.ForceChange = ForcedMove::Trigger;
        } else if (layer == GameConstants::layer_Ramp) {
            // A thin plate that rises by about 45 degrees.
            if (auto* plate = As<BoxCollider>(hit.collider.Get())) {
                const Vector3& size = plate->Size();
                // The box of a slope would reach over its whole length. A level ray crosses a
                // plate 0.2 thick at 45 degrees over about 0.28; twice that, 0.56, is taken.
                span.ExitZ = span.EntryZ + 2 * 1.41f * std::min({size.x, size.y, size.z});
            }
            span.ForceChange = ForcedMove::Up;
        }
        SpanList.push_back(span);
    }
}

// Whatever is open goes on from the last ray: also what the new one began in, and so can't find.
void PathSliceBuilder::AddSpans(LaneSliceCell& slices, float endZ) {
    bool blocked = slices.Newest().MyFieldType != SliceFieldType::Good;
    float blockedTo = slices.FarZ();
    ForcedMove lastMove = ForcedMove::None;
    for (const ColliderSpan& span : SpanList) {
        lastMove = span.ForceChange;
        Trace("entryExit[{}] {} {}", &span - SpanList.data(), span.EntryZ, span.ExitZ);
        // A gap no larger than MinSpaceForGoodSlice is swallowed by the blocked slice. Were that
        // 4, a slice blocked to 20 would run on through a collider entered at 23, but one entered
        // at 25 would leave a good slice from 20 to 25.
        if (!blocked || span.EntryZ - blockedTo > MinSpaceForGoodSlice) {
            if (blocked) {
                Trace("extend bad slice to {} and create good slice until {}", blockedTo, span.EntryZ);
                slices.AddSlice(SliceFieldType::Good, blockedTo, span.ForceChange, LimitNearZ);
            }
            slices.AddSlice(SliceFieldType::Bad, span.EntryZ, span.ForceChange, LimitNearZ);
            blocked = true;
            blockedTo = span.EntryZ;
        } else {
            Trace("{}. z({}, {}) inside z({})",
                  span.ExitZ <= blockedTo ? "small collider inside larger one" : "overlapped collider", span.EntryZ, span.ExitZ,
                  blockedTo);
        }
        // The maximum keeps a small collider within a larger one from shortening the blocked
        // slice.
        blockedTo = std::max(blockedTo, span.ExitZ);
        slices.ExtendCurrentSlice(blockedTo);
    }
    // No good slice is begun yet; a later ray does that once it gets past blockedTo.
    if (blocked && blockedTo >= endZ) return Trace("at end exitZ {} targetZ {}", blockedTo, endZ);
    if (blocked) {
        Trace("extending last bad slice to {} and beginning good one", blockedTo);
        slices.AddSlice(SliceFieldType::Good, blockedTo, lastMove, LimitNearZ);
    }
    Trace("{} Good slice to {}", SpanList.empty() ? "nothing hit. extend current" : "nothing at end. extending current", endZ);
    slices.ExtendCurrentSlice(endZ);
}

}  // namespace game
