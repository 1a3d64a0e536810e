#include "engine/ui/PressEffect.h"

#include "engine/core/Time.h"
#include "engine/ui/Image.h"

namespace engine {

namespace {
constexpr float SecondsDown = 0.06f, SecondsUp = 0.14f, SwingSize = 0.04f;
}

void PressEffect::OnUpdate() {
    if (!down && sink == 0 && swing == 1) return;
    float seconds = Time::UnscaledDelta();
    if (down) return Show(std::min(sink + seconds / SecondsDown, 1.0f), 0);
    // A quick tap still goes all the way down.
    if (swing == 0 && sink < 1) return Show(std::min(sink + seconds / SecondsDown, 1.0f), 0);
    float up = std::min(swing + seconds / SecondsUp, 1.0f);
    Show(1 - up, up);
}

void PressEffect::OnDisable() {
    down = false;
    if (sink != 0 || swing != 1) Show(0, 1);
}

void PressEffect::Show(float newSink, float newSwing) {
    if (content) {
        Vector3 place = content->node->LocalPosition();
        content->node->SetLocalPosition({place.x, place.y - (newSink - sink) * depth, place.z});
    }
    float newScale = 1 + SwingSize * std::sin(newSwing * glm::pi<float>());
    if (newScale != scale) node->SetLocalScale(node->LocalScale() * (newScale / scale));
    if (auto* image = Get<Image>(); image && downSprite) {
        if (newSink > 0 && sink == 0) upSprite = std::exchange(image->sprite, downSprite);
        // Unless somebody gave it another one meanwhile.
        if (newSink == 0 && image->sprite == downSprite) image->sprite = upSprite;
    }
    sink = newSink;
    swing = newSwing;
    scale = newScale;
}

}  // namespace engine
