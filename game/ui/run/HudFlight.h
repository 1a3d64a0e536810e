// HudFlight: what the runner has collected flies to its place on the screen.
#pragma once

#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Node;
}

namespace game {

class HudFlight {
public:
    // An object of the world to one on a canvas. It moves aside first, by shares of the screen. At the end it returns to its
    // pool, or is destroyed if it came from none.
    static void Start(Node* object, Node* target, const Vector3& aside, float asideSeconds);
};

}  // namespace game
