#include "game/ui/run/RunCountdown.h"

#include <cmath>

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Time.h"
#include "game/app/AudioSystem.h"

namespace game {

void RunCountdown::Begin(std::function<void()> atEnd) {
    Stop();
    onEnd = std::move(atEnd);
    isRunning = true;
    left = AutomaticContinueTime;
    node->SetActive(true);
    Number->text.clear();
    if (AudioSystem::instance)
        ownsSound = AudioSystem::instance->CreateLoopingEffectSound(LoopingSound::Countdown, 1, 1, false, 0);
}

void RunCountdown::Stop() {
    if (!std::exchange(isRunning, false)) return;
    node->SetActive(false);
    if (std::exchange(ownsSound, false) && AudioSystem::instance) AudioSystem::instance->ClearLoopingEffectSound();
}

void RunCountdown::OnUpdate() {
    if (!isRunning) return;
    const std::string number = std::to_string(std::max(static_cast<int>(std::ceil(left)), 1));
    if (number != Number->text) {
        Number->text = number;
        if (auto* pop = Number->Get<ClipPlayer>()) pop->Play();
    }
    left -= unscaledTime ? Time::UnscaledDelta() : Time::Delta();
    if (left <= 0) onEnd();
}

}  // namespace game
