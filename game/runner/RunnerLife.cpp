#include "game/runner/RunnerLife.h"

#include "game/runner/MainCharacterController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void RunnerLife::SetLifeState(CharacterLifeState) {}

void RunnerLife::HeadOnCollision(LaneObject&) {}

void RunnerLife::SideCollision() {}

void RunnerLife::SetInvulnerable(bool, float) {}

void RunnerLife::ZeroEnergy(RunEndCause) {}

void RunnerLife::ContinueRun() {}

void RunnerLife::AutoResumeRun() {}

bool RunnerLife::IsWinConditionReached() {
    return {};
}

MainCharacterController& RunnerLife::Controller() {
    return static_cast<MainCharacterController&>(*this);
}

bool RunnerLife::ApplyHeadOnHitDamage(const LaneObject&) {
    return {};
}

bool RunnerLife::IsRampOnOwnLane(const LaneObject&) {
    return {};
}

Routine RunnerLife::OfferContinue() {
    co_return;
}

Routine RunnerLife::InvulnerabilityRoutine(float) {
    co_return;
}

}  // namespace game
