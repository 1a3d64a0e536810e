// PolygonShape: the corners of a flat shape, in order around it.
#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

class PolygonShape final : public Component {
public:
    std::vector<Vector2> points;
    FIELDS(points)
};

}  // namespace game
