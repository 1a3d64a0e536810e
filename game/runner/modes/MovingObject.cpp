#include "game/runner/modes/MovingObject.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

float MovingObject::BaseMovementSpeed() const {
    return {};
}

float MovingObject::TargetMovementSpeed() const {
    return {};
}

float MovingObject::CurrentMovementSpeed() const {
    return {};
}

float MovingObject::SpeedIncreased() const {
    return {};
}

float MovingObject::SpeedModifiedMult() const {
    return {};
}

float MovingObject::SteadyMovementZ() const {
    return {};
}

float MovingObject::CharacterWidth() const {
    return {};
}

float MovingObject::CharacterHeight() const {
    return {};
}

Vector3 MovingObject::GetCenterInWorld(float) const {
    return {};
}

void MovingObject::OnUpdate() {}

void MovingObject::OnLateUpdate() {}

void MovingObject::ResetState() {}

void MovingObject::SweepAhead() {}

void MovingObject::Report(const Hit&) {}

void MovingObject::HoldAtEndOfTrack() {}

void MovingObject::CountWay() {}

}  // namespace game
