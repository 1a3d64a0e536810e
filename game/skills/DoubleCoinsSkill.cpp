#include "game/skills/DoubleCoinsSkill.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void DoubleCoinsSkill::OnSkillStep() {}

void DoubleCoinsSkill::Double(Collectable&) {}

}  // namespace game
