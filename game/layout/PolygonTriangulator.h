// PolygonTriangulator: cuts a simple polygon into triangles.
//
//     std::vector<uint32_t> triangles = PolygonTriangulator(corners).Triangulate();
//
// Three indexes of corners each, clockwise whichever way the corners go round. Of a polygon that crosses itself it gives what
// could be cut, the other way round.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"

namespace game {

class PolygonTriangulator {
public:
    explicit PolygonTriangulator(std::span<const Vector2> corners) : points(corners.begin(), corners.end()) {}

    std::vector<uint32_t> Triangulate() const;

private:
    float SignedArea() const;
    // Of the corners that are left, whether the one at v can be cut off between its neighbours.
    bool IsEar(size_t u, size_t v, size_t w, std::span<const uint32_t> left) const;
    static bool PointInTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 point);

    std::vector<Vector2> points;
};

}  // namespace game
