/*
 * Shows how much is left of a helper and blinks when little time remains. It has no timer: SetLeft
 * judges the remaining time by how much the disc lost since its last call, so it has to be called
 * once in each frame.
 */
#include "game/ui/run/PowerUpIndicator.h"

#include <cmath>

#include "engine/core/Time.h"
#include "game/foundation/jobs/FrameJobScheduler.h"
#include "game/foundation/jobs/SpriteAssignJob.h"
#include "game/resources/ResLoad.h"

namespace game {

void PowerUpIndicator::SetupIndicator(SpriteId icon) {
    using enum SpriteId;
    iconValue = icon;
    // The order must match that of SkillIcon; other icons keep the disc they have.
    constexpr SpriteId withDisc[] = {Icon_Jingbi, Icon_Xiezi, Icon_Xitieshi, Icon_Yanjing, Icon_Huaban};
    for (size_t i = 0; i < std::size(withDisc) && i < SkillIcon.size(); i++)
        if (withDisc[i] == icon) FillImage->sprite = SkillIcon[i];
    node->SetActive(false);
    ResLoadBase::_instance->myJobQueue->AddJob(
        std::make_shared<SpriteAssignJob>(ResLoad::instance->GetImageAsync(icon), PowerUpIcon.Get(), nullptr, node));
}

void PowerUpIndicator::SetLeft(float share) {
    constexpr float blinkSeconds = 2, blinksPerSecond = 3;
    const float lost = FillImage->fillAmount - share;
    FillImage->fillAmount = share;
    // At 0.02 seconds a frame, a fall from 0.11 to 0.10 leaves ten more such steps, or 0.2
    // seconds, so it blinks. A refill or an unchanged share doesn't, and the first test avoids
    // dividing by zero.
    const bool isEnding = lost > 0 && share / lost * Time::Delta() < blinkSeconds;
    const bool isDim = isEnding && std::fmod(Time::Now() * blinksPerSecond, 1) < 0.5;
    FillImage->color.a = PowerUpIcon->color.a = isDim ? 0.4f : 1;
}

}  // namespace game
