// Limits for single components of a vector.
#pragma once

#include <algorithm>

#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"

namespace game {

class Vector2Tools {
public:
    static void RaiseTo(Vector2& vector, int axis, float value) { vector[axis] = std::max(vector[axis], value); }
    static void LowerTo(Vector2& vector, int axis, float value) { vector[axis] = std::min(vector[axis], value); }
};

}  // namespace game
