#include "game/track/objects/LaneObject.h"

#include <cstdlib>

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void LaneObject::Setup(Block&, int, const BlockTemplate::LaneObject&, LaneObject*) {}

void LaneObject::Init(bool) {}

void LaneObject::AboutToReturnToPool() {}

void LaneObject::SetChild(int, LaneObject*) {}

bool LaneObject::IsCollectable() const {
    return {};
}

bool LaneObject::IsMovingObject() const {
    return {};
}

bool LaneObject::CanBeDestroyed() const {
    return {};
}

void LaneObject::EnableColliders(bool) {}

Vector3 LaneObject::GetCenterPosition() const {
    return {};
}

Vector3 LaneObject::GetTopPosition() const {
    return {};
}

Vector3 LaneObject::GetBottomPosition() const {
    return {};
}

Vector3 LaneObject::GetFrontPosition() const {
    return {};
}

Vector3 LaneObject::GetBackPosition() const {
    return {};
}

Vector3 LaneObject::GetCurvedChildOffset(int, int) const {
    return {};
}

void LaneObject::ProcessHit(MovementController&, const Hit&) {}

void LaneObject::SpawnCoinsFromThisObject() {}

void LaneObject::FlyOff(bool) {}

void LaneObject::FlyOffEnd() {}

LaneObjectMover& LaneObject::Mover() {
    std::abort();
}

bool LaneObject::IsMovedByMover() const {
    return {};
}

void LaneObject::ClearMoveTowards() {}

std::string LaneObject::GetBlockDebugString() const {
    return {};
}

void LaneObject::RandomizeColor(Renderer&) {}

void LaneObject::OnCreate() {}

void LaneObject::OnEnable() {}

void LaneObject::OnUpdate() {}

void LaneObject::OnDisable() {}

void LaneObject::OnDestroy() {}

void LaneObject::FitCollider() {}

void LaneObject::ScaleRampForMovement(float) {}

bool LaneObject::NeedsUpdate() const {
    return {};
}

float LaneObject::ReactDistance() const {
    return {};
}

void LaneObject::MoveTowardsRunner() {}

void LaneObject::KeepMoving() {}

void LaneObject::CheckReaction() {}

void LaneObject::TriggerEffect(ObstacleEffect, bool) {}

auto LaneObject::Classify(const MovementController&, const Hit&) const -> HitKind {
    return {};
}

void LaneObject::TakeFullHit(MovementController&, const Hit&) {}

Routine LaneObject::FlyOffRoutine() {
    co_return;
}

}  // namespace game
