/*
 * Plays by sending the swipes a player would send. While no sequence runs and the runner can take
 * a command, OnUpdate starts SequenceRoutine, which asks for the safest lane, sends at most one
 * swipe and waits until he can be commanded again. What would need a second swipe is left to the
 * next sequence.
 */
#include "game/runner/AutopilotController.h"

#include "game/runner/MainCharacterController.h"
#include "game/runner/SafeLaneResult.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/grid/PathSliceBuilder.h"

namespace game {

namespace {

constexpr float Sight = 20;  // units
constexpr float SwipeLength = 1000;
constexpr float HeadRoom = 0.66f, Body = 1;  // above his feet, and behind him

bool CanDecide(const BasicRunnerController& mode) {
    const MovementState state = mode.GetMovementState();
    return mode.IsEnabled() && mode.ControlState.Has(ControlStateFlags::InputControl) && !mode.LaneChangeInProgress &&
           (state == MovementState::Running || state == MovementState::ClimbingRamp);
}

// From there he gets everywhere, so that is where he waits.
bool IsMiddleAsFree(const MainCharacterController& runner, Lane own) {
    const Vector3 place = runner.node->Position();
    const int row = PathSliceBuilder::Instance->GetRowColFromWorldPos(place + Up * HeadRoom).row;
    auto freeFor = [&](Lane lane) {
        return SafeLanes::LaneSafeDistanceLeft(row, static_cast<int>(lane) + 1, place.z - Body, true, 0);
    };
    // Room beyond Sight does not count: with 35 units free in his own lane, 20 in the middle are
    // enough to go there.
    return freeFor(Lane::Middle) >= std::min(freeFor(own), Sight);
}

}  // namespace

void AutopilotController::OnUpdate() {
    const auto* runner = Get<MainCharacterController>();
    if (runner && PathSliceBuilder::Instance && !sequence.IsRunning() && CanDecide(*runner->BasicRunner))
        sequence = ownRoutines.Start(SequenceRoutine(), {.owner = this});
}

Routine AutopilotController::SequenceRoutine() {
    MainCharacterController& runner = *Get<MainCharacterController>();
    const Lane own = runner.BasicRunner->CurrentLane;
    SafeLaneResult next = SafeLaneResult::GetSafestLane(runner, own, Sight);
    const bool mustAct = next.lane != own || next.needToJump || next.needToSlide;
    if (!mustAct && IsMiddleAsFree(runner, own)) next.lane = Lane::Middle;
    // Changing the lane comes first; if the new lane asks for a jump as well, the next sequence
    // finds that out.
    if (next.lane != own)
        runner.HandleSwipeInput(next.lane < own ? -SwipeLength : SwipeLength, 0);
    else if (next.needToJump || next.needToSlide)
        runner.HandleSwipeInput(0, next.needToJump ? SwipeLength : -SwipeLength);
    else
        co_return;
    // At least one frame passes before the first check, because right after the swipe he may still
    // look ready.
    do co_await NextFrame();
    while (!CanDecide(*runner.BasicRunner));
}

}  // namespace game
