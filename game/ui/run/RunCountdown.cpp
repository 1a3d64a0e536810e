/*
 * Counts down frame by frame from AutomaticContinueTime and calls the given function at the end.
 * Begin arms it and switches its node on, OnUpdate counts, and Stop undoes both. The function
 * called at the end has to lead to Stop, or it is called again in the next frame.
 */
#include "game/ui/run/RunCountdown.h"

#include <cmath>

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Time.h"
#include "engine/platform/Application.h"
#include "game/app/AudioSystem.h"

namespace game {

void RunCountdown::Begin(std::function<void()> atEnd) {
    Stop();
    onEnd = std::move(atEnd);
    isRunning = true;
    waits = false;
    left = AutomaticContinueTime;
    node->SetActive(true);
    Number->text.clear();
    PlaySound(true);
}

void RunCountdown::Stop() {
    // A second Stop does nothing, so OnDestroy may follow an earlier one.
    if (!std::exchange(isRunning, false)) return;
    node->SetActive(false);
    PlaySound(false);
}

void RunCountdown::PlaySound(bool on) {
    if (!AudioSystem::instance) return;
    if (on)
        ownsSound = AudioSystem::instance->CreateLoopingEffectSound(LoopingSound::Countdown, 1, 1, false, 0);
    else if (std::exchange(ownsSound, false))
        AudioSystem::instance->ClearLoopingEffectSound();
}

void RunCountdown::OnUpdate() {
    if (!isRunning) return;
    const bool waited = std::exchange(waits, !Application::HasFocus());
    if (waits != waited) PlaySound(!waits);
    if (waits) return void(left = AutomaticContinueTime);
    // Rounding up keeps each number for its full second: 2.4 left reads 3, and 2.0 reads 2.
    const std::string number = std::to_string(std::max(static_cast<int>(std::ceil(left)), 1));
    if (number != Number->text) {
        Number->text = number;
        if (auto* pop = Number->Get<ClipPlayer>()) pop->Play();
    }
    left -= unscaledTime ? Time::UnscaledDelta() : Time::Delta();
    if (left <= 0) onEnd();
}

}  // namespace game
