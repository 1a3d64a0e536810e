/*
 * Puts a queued block at the end of the track or of a junction branch, tells whether it lies on
 * the runner's way, and tears its scene object down.
 */
#include "game/track/blocks/PlacedBlock.h"

#include "engine/scene/World.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/BlockJunction.h"
#include "game/track/level/LevelBlocks.h"

namespace game {

void PlacedBlock::Place(LevelBlocks& track, TrackDirection direction) {
    if (direction == TrackDirection::Forward) {
        Position = {0, track.BlockGenYPosition, track.zPosForNextBlock};
        // With the next place at z 100 and a length of 40, this block lies at 100 and the
        // following one starts at 140.
        track.zPosForNextBlock += Template.Length();
        return;
    }
    const JunctionRoute* route = MyJunctionRoot ? MyJunctionRoot->Find(direction) : nullptr;
    if (!route || !route->IsLaidOut) return;
    Position = {route->StartingXPos + route->XDistance, track.BlockGenYPosition + BranchLift, route->StartingZPos};
    RotationY = route->DirectionAngle;
    MyJunctionRoot->AdvanceRoute(direction, Template.Length());
}

float PlacedBlock::EndZ() const {
    return Position.z + Template.Length();
}

float PlacedBlock::GetLength() const {
    return Template.Length() + extraDistanceAdded;
}

bool PlacedBlock::IsOnWay() const {
    // Before its object exists, a branch block counts once MyJunction is set; one without a
    // junction root counts at once.
    if (!Block) return !MyJunctionRoot || MyJunction;
    return Block->MyStatus <= BlockStatus::Active && (!Block->AlternativeRoute || MyJunction);
}

void PlacedBlock::DestroyBlock() {
    if (!Block) return;
    Node* node = Block->node;
    // Collectables go back to the pool first, while the block's node still exists.
    Block->ReturnCollectablesToPool(false);
    node->SetActive(false);
    Destroy(node);
    Block = {};
}

bool PlacedBlock::IsActivated() const {
    return Block && Block->MyStatus >= BlockStatus::Active;
}

}  // namespace game
