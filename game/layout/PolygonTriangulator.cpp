/*
 * Cuts off ears: a corner that bends outwards and whose triangle holds no other corner goes, until
 * two corners are left. Triangulate walks round a list of the remaining indexes, SignedArea tells
 * it their direction, and IsEar judges a corner.
 */
#include "game/layout/PolygonTriangulator.h"

#include <algorithm>
#include <limits>

namespace game {

namespace {

// Above 0 when b lies to the left of a.
float Cross(Vector2 a, Vector2 b) {
    return a.x * b.y - a.y * b.x;
}

}  // namespace

std::vector<uint32_t> PolygonTriangulator::Triangulate() const {
    std::vector<uint32_t> triangles;
    if (points.size() < 3) return triangles;
    std::vector<uint32_t> left(points.size());
    for (uint32_t i = 0; i < left.size(); i++) left[i] = i;
    // IsEar needs the corners counter-clockwise, where the area is positive; the reversal at the
    // end turns the triangles clockwise.
    if (SignedArea() <= 0) std::ranges::reverse(left);

    size_t v = left.size() - 1;
    for (size_t tries = 2 * left.size(); left.size() > 2;) {
        if (--tries == 0) return triangles;
        const size_t u = v >= left.size() ? 0 : v;
        v = u + 1 >= left.size() ? 0 : u + 1;
        const size_t w = v + 1 >= left.size() ? 0 : v + 1;
        if (!IsEar(u, v, w, left)) continue;
        triangles.insert(triangles.end(), {left[u], left[v], left[w]});
        left.erase(left.begin() + static_cast<std::ptrdiff_t>(v));
        // Each cut renews the allowance, so it runs out only after a whole round without an ear.
        tries = 2 * left.size();
    }
    std::ranges::reverse(triangles);
    return triangles;
}

float PolygonTriangulator::SignedArea() const {
    float area = 0;
    for (size_t q = 0, p = points.size() - 1; q < points.size(); p = q++) area += Cross(points[p], points[q]);
    return area / 2;
}

bool PolygonTriangulator::IsEar(size_t u, size_t v, size_t w, std::span<const uint32_t> left) const {
    const Vector2 a = points[left[u]], b = points[left[v]], c = points[left[w]];
    // This drops 0 as well, so a corner on a straight line is no ear.
    if (Cross(b - a, c - a) < std::numeric_limits<float>::denorm_min()) return false;
    for (size_t p = 0; p < left.size(); p++)
        if (p != u && p != v && p != w && PointInTriangle(a, b, c, points[left[p]])) return false;
    return true;
}

bool PolygonTriangulator::PointInTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 point) {
    // The border counts as inside, so a corner that merely touches the triangle blocks the cut.
    return Cross(c - b, point - b) >= 0 && Cross(a - c, point - c) >= 0 && Cross(b - a, point - a) >= 0;
}

}  // namespace game
