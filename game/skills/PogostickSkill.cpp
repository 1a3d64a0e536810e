#include "game/skills/PogostickSkill.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void PogostickSkill::OnSkillStarted() {}

void PogostickSkill::OnSkillStopped() {}

}  // namespace game
