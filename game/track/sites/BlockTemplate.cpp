/*
 * Answers questions about a block design from its type and flags: the height it adds, its side
 * streets, and whether it may be mirrored or counts as ordinary.
 */
#include "game/track/sites/BlockTemplate.h"

#include "game/track/level/LevelGeometry.h"

namespace game {

float BlockTemplate::GetHeightChange() const {
    if (BlockType == BlockType::HighLaneEntrance) return LevelGeometry::GetObjectYPos(HeightLayer::LevelAbove);
    if (BlockType == BlockType::LowLaneEntrance) return LevelGeometry::GetObjectYPos(HeightLayer::LevelBelow);
    return 0;
}

// Left comes first at a double junction; ListTransition tests for exactly one entry.
std::vector<TrackDirection> BlockTemplate::GetBranches() const {
    switch (BlockType) {
        case BlockType::Junction_Left:
            return {TrackDirection::Left};
        case BlockType::Junction_Right:
            return {TrackDirection::Right};
        case BlockType::Junction_LeftAndRight:
            return {TrackDirection::Left, TrackDirection::Right};
        default:
            return {};
    }
}

bool BlockTemplate::IsOrdinary() const {
    return BlockType == BlockType::Default || BlockType == BlockType::Corridor || BlockType == BlockType::Plug;
}

// Checkpoints and stunts are named apart because ListTransition leaves their TransitionBlock
// false.
bool BlockTemplate::CanMirror() const {
    return !TransitionBlock && BlockType != BlockType::FreeRunCheckpoint && BlockType != BlockType::Stunt &&
           !objectFlags.Has(BlockObjectFlag::ContainsSidewaysMoving) && !objectFlags.Has(BlockObjectFlag::DisableMirroring);
}

}  // namespace game
