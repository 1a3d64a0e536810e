// Bounds: a box along the axes that holds something whole.
#pragma once

#include "engine/core/Fields.h"
#include "engine/core/Math.h"

namespace engine {

struct Bounds {
    Vector3 min{0}, max{0};
    FIELDS(min, max)

    Vector3 Center() const { return (min + max) * 0.5f; }
    Vector3 Size() const { return max - min; }
    bool operator==(const Bounds&) const = default;
};

}  // namespace engine
