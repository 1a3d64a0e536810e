// Vectors as texts for the debug views, and limits for single components. Axes: 0 x, 1 y, 2 z.
#pragma once

#include <algorithm>
#include <string>

#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/tools/StringBuilderExtensions.h"

namespace game {

class VectorDebugFormat {
public:
    // "(1, 0.5, -2)" behind what the builder holds, which is then empty.
    static std::string Format(Vector3 vector, std::string& builder);

    static void RaiseTo(Vector3& vector, int axis, float value) { vector[axis] = std::max(vector[axis], value); }
    static void LowerTo(Vector3& vector, int axis, float value) { vector[axis] = std::min(vector[axis], value); }
};

}  // namespace game
