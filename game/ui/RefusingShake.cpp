/*
 * Runs the shake down in unscaled time, so it also plays while game time stands still; the swing
 * fades with what is left.
 */
#include "game/ui/RefusingShake.h"

#include "engine/core/Time.h"

namespace game {

namespace {
constexpr float Duration = 0.3f, Width = 14, Swings = 3;
}

void RefusingShake::OnUpdate() {
    if (left <= 0) return;
    left = std::max(left - Time::UnscaledDelta() / Duration, 0.0f);
    offset.Set(*node, {Width * left * std::sin(left * Swings * 2 * glm::pi<float>()), 0});
}

void RefusingShake::OnDisable() {
    if (left <= 0) return;
    // Ends the shake at once, so the button is not left beside its place.
    left = 0;
    offset.Set(*node, Vector2(0));
}

}  // namespace game
