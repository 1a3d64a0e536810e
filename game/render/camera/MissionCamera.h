// MissionCamera: the camera of a mission area, which can be moved to the sides.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class MissionCamera final : public Component {
public:
    static inline Ref<MissionCamera> instance;

    float LeftLimit = 0, RightLimit = 0;  // x in the world
    FIELDS(LeftLimit, RightLimit)

    // By the way of the finger that drags the picture, in world units: against it, as far as the limits allow.
    void MoveCamera(const Vector3& delta);

    void OnCreate() override { instance = this; }
};

}  // namespace game
