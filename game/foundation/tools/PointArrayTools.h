// Operations on lists of points.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"

namespace game {

class PointArrayTools {
public:
    static std::vector<Vector3>& Reverse(std::vector<Vector3>& points) {
        std::ranges::reverse(points);
        return points;
    }
};

}  // namespace game
