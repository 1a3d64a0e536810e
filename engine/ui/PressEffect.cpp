/*
 * Moves a button between rest, pressed and springing up, by three numbers that Show applies: sink,
 * swing and growth. The pointer events only set flags; OnUpdate turns them into steps, so nothing
 * moves before the next update. Show works with differences from the last state, so it must stay
 * the one place that changes these numbers.
 */
#include "engine/ui/PressEffect.h"

#include "engine/core/Time.h"
#include "engine/ui/Image.h"

namespace engine {

namespace {
constexpr float SecondsDown = 0.06f, SecondsUp = 0.14f, SecondsGrowing = 0.08f;
constexpr float SwingSize = 0.04f, HoverSize = 0.03f;

float Towards(float target, float value, float step) {
    return value < target ? std::min(value + step, target) : std::max(value - step, target);
}
}  // namespace

void PressEffect::OnUpdate() {
    const float wanted = isHovered ? 1 : 0;
    // At rest and grown as wanted: nothing is touched, so others may move or scale the node.
    if (!down && sink == 0 && swing == 1 && growth == wanted) return;
    const float seconds = Time::UnscaledDelta();
    const float grown = Towards(wanted, growth, seconds / SecondsGrowing);
    // A quick tap still goes all the way down.
    if (down || (swing == 0 && sink < 1)) return Show(std::min(sink + seconds / SecondsDown, 1.0f), 0, grown);
    const float up = std::min(swing + seconds / SecondsUp, 1.0f);
    Show(1 - up, up, grown);
}

void PressEffect::OnDisable() {
    down = isHovered = false;
    if (sink != 0 || swing != 1 || growth != 0) Show(0, 1, 0);
}

void PressEffect::Show(float newSink, float newSwing, float newGrowth) {
    if (content) {
        Vector3 place = content->node->LocalPosition();
        // Only the difference is applied: with depth 8, a sink from 0.5 to 0.75 lowers the content
        // by 2, wherever it was moved meanwhile.
        content->node->SetLocalPosition({place.x, place.y - (newSink - sink) * depth, place.z});
    }
    float newScale = 1 + SwingSize * std::sin(newSwing * glm::pi<float>()) + HoverSize * newGrowth;
    if (newScale != scale) node->SetLocalScale(node->LocalScale() * (newScale / scale));
    if (auto* image = Get<Image>(); image && downSprite) {
        if (newSink > 0 && sink == 0) upSprite = std::exchange(image->sprite, downSprite);
        // Unless somebody gave it another one meanwhile.
        if (newSink == 0 && image->sprite == downSprite) image->sprite = upSprite;
    }
    sink = newSink;
    swing = newSwing;
    growth = newGrowth;
    scale = newScale;
}

}  // namespace engine
