/*
 * Keeps the tally of the tutorial steps. A trigger raises the count of each state that has the
 * same tutorial and trigger, and a state is complete once its count has reached the required one.
 * The counts lie in the asset's own states, so a new tally must begin with ResetCounts.
 */
#include "game/ui/tutorial/TutorialAsset.h"

#include "game/app/services/AnalyticsService.h"

namespace game {

namespace {

auto IsFor(int tutorialId, GlobalType trigger) {
    return [=](const TutorialState& state) { return state.tutorialId == tutorialId && state.triggerType == trigger; };
}

}  // namespace

void TutorialAsset::CountTrigger(int tutorialId, GlobalType trigger) {
    AnalyticsService::Get().TutorialStepDone(tutorialId, static_cast<int>(trigger));
    for (TutorialState& state : tutorialStates)
        if (IsFor(tutorialId, trigger)(state)) state.triggerCount++;
}

// With a requiredCount of 2 a state is complete from the second trigger on; with 0 it is so from
// the start.
int TutorialAsset::CountCompletedStates(int tutorialId, GlobalType trigger) const {
    return static_cast<int>(std::ranges::count_if(tutorialStates, [&](const TutorialState& state) {
        return IsFor(tutorialId, trigger)(state) && state.triggerCount >= state.requiredCount;
    }));
}

TutorialState TutorialAsset::GetState(int tutorialId, GlobalType trigger) const {
    auto found = std::ranges::find_if(tutorialStates, IsFor(tutorialId, trigger));
    return found != tutorialStates.end() ? *found : TutorialState();
}

void TutorialAsset::ResetCounts() {
    for (TutorialState& state : tutorialStates) state.triggerCount = 0;
}

}  // namespace game
