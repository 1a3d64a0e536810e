// Limits for single components of a vector.
#pragma once

#include <algorithm>

#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"

namespace game {

class Vector4Tools {
public:
    static void RaiseTo(Vector4& vector, int axis, float value) { vector[axis] = std::max(vector[axis], value); }
    static void LowerTo(Vector4& vector, int axis, float value) { vector[axis] = std::min(vector[axis], value); }
};

}  // namespace game
