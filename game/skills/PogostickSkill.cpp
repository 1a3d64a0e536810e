/*
 * Turns the runner's high jump on and off with the skill. Wear serves both directions.
 */
#include "game/skills/PogostickSkill.h"

#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"

namespace game {

void PogostickSkill::OnSkillStarted() {
    Wear(true);
}

void PogostickSkill::OnSkillStopped() {
    Wear(false);
}

void PogostickSkill::Wear(bool on) {
    // Set even without a level. A level without a runner still has its collectables checked.
    PogostickActive = on;
    if (!LevelController::instance) return;
    if (MainCharacterController* runner = LevelController::instance->MainCharacterController.Get())
        runner->SetItemHighJumpEnabled(on);
    LevelController::instance->CheckHidableCollectablesVisibility();
}

}  // namespace game
