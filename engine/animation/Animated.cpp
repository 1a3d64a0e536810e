#include "engine/animation/Animated.h"

#include "engine/core/Time.h"
#include "engine/scene/Frame.h"

namespace engine {

std::vector<Animated*>& Animated::All(Turn turn) {
    static auto* lists = new std::array<std::vector<Animated*>, 2>;  // never freed: nodes may end with the last static
    return (*lists)[static_cast<size_t>(turn)];
}

void Animated::OnEnable() {
    place = All(turn).size();
    All(turn).push_back(this);
}

void Animated::OnDisable() {
    All(turn)[place] = nullptr;
}

void Animated::JoinFrame() {
    for (auto [phase, onlyAwaited] : {std::pair(Phase::Animation, false), std::pair(Phase::Draw, true)})
        Frame::Join(phase, [onlyAwaited] {
            AdvanceAll(Turn::Usual, onlyAwaited);
            AdvanceAll(Turn::Last, onlyAwaited);
        });
}

void Animated::AdvanceAll(Turn turn, bool onlyAwaited) {
    std::vector<Animated*>& all = All(turn);
    size_t count = 0;
    for (Animated* one : all)
        if (one) one->place = count, all[count++] = one;
    all.resize(count);

    // Who comes to life in here has not been started yet, and waits for the next phase.
    for (size_t i = 0; i < count; i++) {
        Animated* one = all[i];
        if (!one) continue;
        float seconds = one->unscaledTime ? Time::UnscaledDelta() : Time::Delta();
        if (std::exchange(one->awaitsPose, false))
            one->Advance(0);
        else if (!onlyAwaited && seconds > 0)
            one->Advance(seconds);
    }
}

void Animated::MakeCalls() {
    if (makesCalls) return;  // a call advanced it: the outer round goes on to what that added
    makesCalls = true;
    for (size_t i = 0; i < calls.size(); i++) std::exchange(calls[i], nullptr)();
    calls.clear();
    makesCalls = false;
}

}  // namespace engine
