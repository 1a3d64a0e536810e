#include "game/ui/menu/Turntable.h"

#include "engine/core/Time.h"

namespace game {

namespace {
constexpr float Pull = 14, Brake = 3;  // so that it swings over the front once or twice
constexpr float Fastest = 900;         // degrees a second
}  // namespace

void Turntable::Hold(bool value) {
    isHeld = value;
    if (!isHeld) angle = std::remainder(angle, 360.0f);  // the short way back
}

void Turntable::OnUpdate() {
    const float seconds = std::clamp(Time::UnscaledDelta(), 0.001f, 1 / 30.0f);
    if (isHeld) {
        angle += way;
        speed = std::clamp(Lerp(speed, way / seconds, 0.3f), -Fastest, Fastest);
    } else if (angle == 0 && speed == 0) {
        return;
    } else {
        speed -= (Pull * angle + Brake * speed) * seconds;
        angle += speed * seconds;
        if (std::abs(angle) < 0.05f && std::abs(speed) < 0.5f) angle = speed = 0;
    }
    way = 0;
    node->SetLocalRotation(AngleAxis(angle, Up));
}

}  // namespace game
