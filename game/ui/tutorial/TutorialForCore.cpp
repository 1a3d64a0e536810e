/*
 * Passes on to the TutorialSystem what the game wants taught. Explanations, the stunt and the
 * glide make a system when there is none. The two calls for input triggers only use one that is
 * there, and only while CheckTutorial is false. Cancelling without a system does nothing.
 */
#include "game/ui/tutorial/TutorialForCore.h"

#include "game/data/DataHandler.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/tutorial/TutorialSystem.h"
#include "game/ui/tutorial/UiCanvas_Tutorial.h"

namespace game {

namespace {

constexpr float InfoDelay = 3;  // seconds of the run

}  // namespace

void TutorialForCore::StartTutorial() {
    TutorialSystem::GetOrCreateInstance();
}

// The instance isn't checked here, so StartTutorial, or another call that makes the system, must
// come first. With true, a move he is still making counts at once and the game doesn't stop.
void TutorialForCore::StartWaitingForInput(GlobalType trigger) {
    if (!DataHandler::instance->CheckTutorial()) TutorialSystem::instance->StartWaitingForInput(trigger, true);
}

void TutorialForCore::TriggerTutorialDone(GlobalType trigger) {
    if (!DataHandler::instance->CheckTutorial()) TutorialSystem::instance->TriggerTutorialDone(trigger);
}

void TutorialForCore::ExplainPower() {
    TutorialSystem::GetOrCreateInstance().ShowCollectableInfo(TutorialType::Glove);
}

void TutorialForCore::ExplainCollectables() {
    TutorialSystem::GetOrCreateInstance().ShowCollectableInfoDelay(InfoDelay, TutorialType::CollectHammer);
}

void TutorialForCore::ExplainLetters() {
    TutorialSystem::GetOrCreateInstance().ShowCollectableInfoDelay(InfoDelay, TutorialType::CollectLetter);
}

void TutorialForCore::StartStuntTutorial() {
    TutorialSystem::GetOrCreateInstance().StartStuntTutorial();
}

void TutorialForCore::StartGlideTutorial() {
    TutorialSystem::GetOrCreateInstance().StartGlideTutorial();
}

// Without a hint the type is None, so the answer is false, as it is for Movement and Glove.
bool TutorialForCore::IsClosable() const {
    using enum TutorialType;
    const auto* hint = GUIPanels::instance->GetInstance<UiCanvas_Tutorial>();
    const TutorialType type = hint ? hint->tutorialType : None;
    return type == CollectHammer || type == Stunt || type == CollectLetter;
}

void TutorialForCore::CancelAllTutorials() {
    if (TutorialSystem::instance) TutorialSystem::instance->CancelAllTutorials();
}

}  // namespace game
