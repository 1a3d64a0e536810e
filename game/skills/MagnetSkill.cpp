#include "game/skills/MagnetSkill.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void MagnetSkill::OnSkillStep() {}

}  // namespace game
