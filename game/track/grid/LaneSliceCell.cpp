/*
 * Keeps the stretches of one lane in a ring, with the newest at SliceIndex. Slices are added and
 * extended at the far end and drop out at the near end. Lookups search by halves, so StartZ must
 * rise from the oldest to the newest.
 */
#include "game/track/grid/LaneSliceCell.h"

#include <algorithm>

namespace game {

void LaneSliceCell::Reset(float z, SliceFieldType type, SliceGroundType ground) {
    SliceIndex = 0;
    CountSlices = 1;
    Slices[0] = {.StartZ = z, .MyFieldType = type, .MyGroundType = ground};
}

// `move` is stored on the slice that ends at z, not on the new one, which takes over the ground
// type. While three or more are held, those that end before nearZ are dropped just by lowering the
// count.
void LaneSliceCell::AddSlice(SliceFieldType type, float z, ForcedMove move, float nearZ) {
    while (CountSlices >= 3 && Slices[FirstSliceIndex()].EndZ() < nearZ) CountSlices--;
    CountSlices = std::min(CountSlices + 1, MaxSlices);
    ExtendCurrentSlice(z);
    Slices[SliceIndex].ForceChange = move;
    const SliceGroundType ground = Slices[SliceIndex].MyGroundType;
    SliceIndex = (SliceIndex + 1) % MaxSlices;
    Slices[SliceIndex] = {.StartZ = z, .MyFieldType = type, .MyGroundType = ground};
}

void LaneSliceCell::ExtendCurrentSlice(float z) {
    PathSlice& newest = Slices[SliceIndex];
    newest.Distance = z - newest.StartZ;
}

const PathSlice* LaneSliceCell::SliceAt(float z) const {
    int index = FindSliceIndexAtZ(z);
    return index >= 0 && Slices[index].Covers(z) ? &Slices[index] : nullptr;
}

int LaneSliceCell::FindSliceIndexAtZ(float z) const {
    int first = FirstSliceIndex();
    int behind = 0, ahead = CountSlices;  // the first `behind` of them begin at or before it, those from `ahead` on don't
    while (behind < ahead) {
        int middle = (behind + ahead) / 2;
        if (Slices[(first + middle) % MaxSlices].StartZ <= z)
            behind = middle + 1;
        else
            ahead = middle;
    }
    if (behind == 0) return CountSlices > 11 ? first : -1;
    return (first + behind - 1) % MaxSlices;
}

int LaneSliceCell::FirstSliceIndex() const {
    // With SliceIndex 1, CountSlices 3 and room for 16 this gives 15: the ring then runs 15, 0, 1.
    return (SliceIndex - CountSlices + 1 + MaxSlices) % MaxSlices;
}

}  // namespace game
