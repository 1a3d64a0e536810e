/*
 * Keeps the list of running skills and drives them from one routine. Activating an item adds its
 * skills or renews those already running, and the routine steps each of them every frame, stopping
 * those whose time is up. It ends when the list is empty, and the next activation starts it again.
 */
#include "game/skills/SkillExecuter.h"

#include "engine/core/Time.h"
#include "game/app/Main.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"

namespace game {

namespace {

// Whoever is asked to go on after a fall doesn't lose what he has found.
bool IsRunnerDown() {
    const LevelController* level = LevelController::instance.Get();
    return level && level->MainCharacterController && level->MainCharacterController->State() == CharacterLifeState::Dead;
}

}  // namespace

void SkillExecuter::ExecuteItemAssetSkills(GlobalType item) {
    if (Main::instance->menuIsLoading) return;  // those of the run have ended, and its track goes next
    auto asset = std::dynamic_pointer_cast<ItemAsset>(ResLoad::instance->FindItemAsset(item));
    auto* executer = dynamic_cast<SkillExecuter*>(Main::instance->skillExecuter.Get());
    if (asset && executer) executer->ActivateNewItemAssetSkills(asset, SkillTrigger::OnActivate);
}

void SkillExecuter::ActivateNewItemAssetSkills(const std::shared_ptr<ItemAsset>& item, SkillTrigger trigger) {
    for (const SkillGroup& group : item->SkillGroups) {
        if (group.Trigger != trigger) continue;
        for (const std::shared_ptr<GameSkill>& skill : group.Skills) {
            if (!skill) continue;
            // A skill that is running begins its time anew instead of being listed twice: 7
            // seconds become 0, while -3 stays -3. One whose Elapsed is infinite is as good as
            // over, so it is stopped and started afresh below.
            if (std::ranges::count(running, skill) > 0 && skill->Elapsed != INFINITY) {
                skill->Elapsed = std::min(skill->Elapsed, 0.0f);
                continue;
            }
            if (std::erase(running, skill) > 0) skill->Stop();
            running.push_back(skill);
            skill->Start();
        }
    }
    // One routine serves the whole list; a second would step each skill twice a frame.
    if (!running.empty() && !steps.IsRunning()) steps = routineScheduler->Start(Run(), {.owner = this});
}

bool SkillExecuter::IsActive(GlobalType item) const {
    auto asset = std::dynamic_pointer_cast<ItemAsset>(ResLoad::instance->FindItemAsset(item));
    return asset && std::ranges::any_of(asset->SkillGroups, [&](const SkillGroup& group) {
               return std::ranges::any_of(group.Skills,
                                          [&](const auto& skill) { return std::ranges::count(running, skill) > 0; });
           });
}

void SkillExecuter::KillAllSkills() {
    steps.Kill();
    // The list is emptied before the first Stop, so IsActive already answers false while the
    // skills end.
    for (const std::shared_ptr<GameSkill>& skill : std::exchange(running, {})) skill->Stop();
}

Routine SkillExecuter::Run() {
    while (!running.empty()) {
        co_await NextFrame();
        // While the runner is down the skills are still stepped, but with 0 seconds, so they don't
        // age.
        const float seconds = IsRunnerDown() ? 0 : Time::Delta();
        for (size_t i = 0; i < running.size();) {
            // A copy of the pointer, not a reference: the entry is erased before Stop is called on
            // it.
            const std::shared_ptr<GameSkill> skill = running[i];
            if (skill->Step(seconds)) {
                i++;
            } else {
                // The index stays, since the next skill moves into this place: if B of A, B, C
                // ends, C is now at 1.
                std::erase(running, skill);
                skill->Stop();
            }
        }
    }
}

}  // namespace game
