// Rectangles, and what graphics does with boxes.
#pragma once

#include <span>

#include "engine/core/Bounds.h"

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
    // The upright box around this one after it was moved, turned and scaled.
    Rect Moved(const Matrix& matrix) const;
    bool operator==(const Rect&) const = default;
};

Bounds BoundsOf(std::span<const Vector3> points);
// The box along the axes around a box that was moved, turned and scaled.
Bounds Moved(const Bounds& bounds, const Matrix& matrix);

}  // namespace engine
