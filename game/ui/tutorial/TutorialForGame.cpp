/*
 * Hands each request for teaching to the one TutorialSystem. StartTutorial and the explaining
 * calls create it when needed, while input triggers are dropped as soon as CheckTutorial is true.
 * The state of a lesson is kept there and in the open hint, not here.
 */
#include "game/ui/tutorial/TutorialForGame.h"

#include "game/data/DataHandler.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/tutorial/TutorialSystem.h"
#include "game/ui/tutorial/UiCanvas_Tutorial.h"

namespace game {

namespace {

constexpr float InfoDelay = 3;  // seconds of the run

}  // namespace

void TutorialForGame::StartTutorial() {
    TutorialSystem::GetOrCreateInstance();
}

// While CheckTutorial is false a system must already exist, since the pointer is used as it is.
// The same holds for TriggerTutorialDone.
void TutorialForGame::StartWaitingForInput(GlobalType trigger) {
    if (!DataHandler::instance->CheckTutorial()) TutorialSystem::instance->StartWaitingForInput(trigger, true);
}

void TutorialForGame::TriggerTutorialDone(GlobalType trigger) {
    if (!DataHandler::instance->CheckTutorial()) TutorialSystem::instance->TriggerTutorialDone(trigger);
}

// This one is shown without a delay; hammer and letter first wait for InfoDelay.
void TutorialForGame::ExplainPower() {
    TutorialSystem::GetOrCreateInstance().ShowCollectableInfo(TutorialType::Glove);
}

void TutorialForGame::ExplainCollectables() {
    TutorialSystem::GetOrCreateInstance().ShowCollectableInfoDelay(InfoDelay, TutorialType::CollectHammer);
}

void TutorialForGame::ExplainLetters() {
    TutorialSystem::GetOrCreateInstance().ShowCollectableInfoDelay(InfoDelay, TutorialType::CollectLetter);
}

void TutorialForGame::StartStuntTutorial() {
    TutorialSystem::GetOrCreateInstance().StartStuntTutorial();
}

void TutorialForGame::StartGlideTutorial() {
    TutorialSystem::GetOrCreateInstance().StartGlideTutorial();
}

// The answer comes from the hint itself. No hint counts as None and gives false; a swipe that is
// waited for can't be closed either.
bool TutorialForGame::IsClosable() const {
    using enum TutorialType;
    const auto* hint = GUIPanels::instance->GetInstance<UiCanvas_Tutorial>();
    const TutorialType type = hint ? hint->tutorialType : None;
    return type == CollectHammer || type == Stunt || type == CollectLetter;
}

void TutorialForGame::CancelAllTutorials() {
    if (TutorialSystem::instance) TutorialSystem::instance->CancelAllTutorials();
}

}  // namespace game
