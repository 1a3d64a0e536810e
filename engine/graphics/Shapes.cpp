/*
 * Finds what two rectangles share and the upright boxes around points, moved rectangles and moved
 * boxes.
 */
#include "engine/graphics/Shapes.h"

namespace engine {

Rect Rect::Common(const Rect& other) const {
    Vector2 lower = glm::max(min, other.min);
    // The upper corner never falls below the lower one: x from 0 to 2 against 5 to 8 gives 5 to 5,
    // not 5 to 2.
    return {lower, glm::max(lower, glm::min(max, other.max))};
}

Rect Rect::Moved(const Matrix& matrix) const {
    Rect moved;
    for (int corner = 0; corner < 4; corner++) {
        Vector2 point = matrix * Vector4(corner & 1 ? max.x : min.x, corner & 2 ? max.y : min.y, 0, 1);
        moved.min = corner ? glm::min(moved.min, point) : point;
        moved.max = corner ? glm::max(moved.max, point) : point;
    }
    return moved;
}

Bounds BoundsOf(std::span<const Vector3> points) {
    if (points.empty()) return {};
    Bounds bounds{points[0], points[0]};
    for (const Vector3& point : points) {
        bounds.min = glm::min(bounds.min, point);
        bounds.max = glm::max(bounds.max, point);
    }
    return bounds;
}

Bounds Moved(const Bounds& bounds, const Matrix& matrix) {
    Vector3 half = bounds.Size() * 0.5f;
    Vector3 center = matrix * Vector4(bounds.Center(), 1);
    // A matrix column is where one axis goes. Its absolute values tell how far that half side
    // reaches along each world axis, which spares moving eight corners.
    Vector3 reach =
        glm::abs(Vector3(matrix[0])) * half.x + glm::abs(Vector3(matrix[1])) * half.y + glm::abs(Vector3(matrix[2])) * half.z;
    return {center - reach, center + reach};
}

}  // namespace engine
