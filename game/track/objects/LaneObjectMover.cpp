#include "game/track/objects/LaneObjectMover.h"

#include "game/track/objects/LaneObject.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

LaneObjectMover::LaneObjectMover(LaneObject& object) : object(&object) {}

void LaneObjectMover::MoveToTransform(Node*, float) {}

void LaneObjectMover::JumpToPosition(const Vector3&, float, float) {}

void LaneObjectMover::FlyToPosition(const Vector3&, float, float) {}

void LaneObjectMover::End() {}

Routine LaneObjectMover::FollowTargetRoutine(Ref<Node>, float) {
    co_return;
}

Routine LaneObjectMover::JumpToPositionRoutine(Vector3, float, float) {
    co_return;
}

Routine LaneObjectMover::FlyToPositionRoutine(Vector3, float, float) {
    co_return;
}

void LaneObjectMover::Arrive(const Vector3&) {}

bool LaneObjectMover::HandOverToMagnet() {
    return {};
}

void LaneObjectMover::SnapToPlayerIfClose() {}

}  // namespace game
