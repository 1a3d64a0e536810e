#include "engine/animation/ShakeSignal.h"

#include <cmath>
#include <numbers>

namespace engine {

namespace {

// Whole numbers of swings end where they began; two of them together look less like a machine.
float Swing(double share, int swings) {
    double turn = 2 * std::numbers::pi * share;
    return static_cast<float>(0.7 * std::sin(turn * swings) + 0.3 * std::sin(turn * (2 * swings + 1)));
}

}  // namespace

Shake ShakeSignal::At(double seconds) const {
    if (!(duration > 0)) return {};
    double share = seconds / duration;
    share -= std::floor(share);
    Shake shake;
    for (int axis = 0; axis < 3; axis++) {  // each in a rhythm of its own
        shake.offset[axis] = offset[axis] * Swing(share, swings + axis);
        shake.degrees[axis] = degrees[axis] * Swing(share, swings + 2 - axis);
    }
    return shake;
}

}  // namespace engine
