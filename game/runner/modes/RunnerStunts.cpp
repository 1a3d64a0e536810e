#include "game/runner/modes/RunnerStunts.h"

#include "game/runner/modes/BasicRunnerController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void RunnerStunts::EndStunt(bool) {}

void RunnerStunts::StuntAreaExpired(bool, bool, bool) {}

void RunnerStunts::OverrideStuntClips(const std::vector<std::shared_ptr<AnimationClip>>&) {}

void RunnerStunts::EnterStuntArea(const LevelTrigger&) {}

void RunnerStunts::TrackStuntArea() {}

void RunnerStunts::StartStuntJump() {}

void RunnerStunts::ResetStuntCamera() {}

void RunnerStunts::LandFromStunt() {}

void RunnerStunts::PauseStuntRoutines() {}

void RunnerStunts::ResumeStuntRoutines() {}

BasicRunnerController& RunnerStunts::Controller() {
    return static_cast<BasicRunnerController&>(*this);
}

Routine RunnerStunts::StuntRampRoutine() {
    co_return;
}

Routine RunnerStunts::PerformStuntRoutine() {
    co_return;
}

Routine RunnerStunts::StuntCoinPullRoutine() {
    co_return;
}

void RunnerStunts::CollectStuntCoins(float, float) {}

void RunnerStunts::TryReleasingStuntCoins() {}

void RunnerStunts::SetStuntCamera() {}

float RunnerStunts::GetCurrentStuntTiming() const {
    return {};
}

void RunnerStunts::ResetStunt() {}

}  // namespace game
