// Rectangles, and boxes along the axes of the world.
#pragma once

#include "engine/core/Fields.h"
#include "engine/core/Math.h"

namespace engine {

// x to the right, y up.
struct Rect {
    Vector2 min{0}, max{0};
    FIELDS(min, max)

    Vector2 Size() const { return max - min; }
    Vector2 Center() const { return (min + max) * 0.5f; }
    bool Contains(Vector2 point) const { return point.x >= min.x && point.x < max.x && point.y >= min.y && point.y < max.y; }
    // What both have in common; of size 0 when that is nothing.
    Rect Common(const Rect& other) const;
    bool operator==(const Rect&) const = default;
};

struct Bounds {
    Vector3 center{0}, extents{0};  // extents: half the size
    FIELDS(center, extents)

    static Bounds Of(const Vector3* points, size_t count);
    Vector3 Min() const { return center - extents; }
    Vector3 Max() const { return center + extents; }
    Vector3 Size() const { return extents * 2.0f; }
    void Include(const Bounds& other);
    // The box around this one after it was moved, turned and scaled.
    Bounds Moved(const Matrix& matrix) const;
    bool operator==(const Bounds&) const = default;
};

}  // namespace engine
