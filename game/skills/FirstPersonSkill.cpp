#include "game/skills/FirstPersonSkill.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void FirstPersonSkill::OnSkillStarted() {}

void FirstPersonSkill::OnSkillStep() {}

void FirstPersonSkill::OnSkillStopped() {}

}  // namespace game
