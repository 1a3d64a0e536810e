#include "game/skills/SkillExecuter.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void SkillExecuter::ExecuteItemAssetSkills(GlobalType) {}

void SkillExecuter::ActivateNewItemAssetSkills(const std::shared_ptr<ItemAsset>&, SkillTrigger) {}

bool SkillExecuter::IsActive(GlobalType) const {
    return {};
}

void SkillExecuter::KillAllSkills() {}

Routine SkillExecuter::Run() {
    co_return;
}

}  // namespace game
