// Turntable: what the player can turn with a finger. Let go, it swings back to the front.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class Turntable final : public Component {
public:
    // Held, it goes only where it is turned.
    void Hold(bool value);
    void Turn(float degrees) { way += degrees; }

    void OnUpdate() override;

private:
    bool isHeld = false;
    float way = 0;               // that it was turned since the last frame
    float angle = 0, speed = 0;  // degrees, and degrees a second
};

}  // namespace game
