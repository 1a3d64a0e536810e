// CircleGizmo: a circle on the ground around its node.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class CircleGizmo final : public Component {
public:
    Color drawColor;
    float radius = 1;
    FIELDS(drawColor, radius)

    void OnLateUpdate() override;
};

}  // namespace game
