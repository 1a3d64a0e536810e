/*
 * Plane geometry without state: rotations, angles, a triangle test and distances to lines through
 * the origin.
 */
#include "game/foundation/tools/CurveMath.h"

#include <cmath>

namespace game {

namespace {

// Positive when b lies counter-clockwise of a.
float Cross(Vector2 a, Vector2 b) {
    return a.x * b.y - a.y * b.x;
}

}  // namespace

void CurveMath::Rotate2D(float& x, float& y, float radians) {
    // Both results are computed before x is overwritten, since y needs the old x.
    Vector3 rotated = RotatedPoint(x, y, radians);
    x = rotated.x;
    y = rotated.y;
}

Vector3 CurveMath::RotatedPoint(float x, float y, float radians) {
    float c = std::cos(radians), s = std::sin(radians);
    return {x * c - y * s, x * s + y * c, 0};
}

float CurveMath::TriangleAngle(Vector2 a, Vector2 b, Vector2 c) {
    float cosine = glm::dot(b - a, c - a) / (glm::length(b - a) * glm::length(c - a));
    // Rounding can push the cosine just past 1, where acos would give NaN.
    return glm::degrees(std::acos(glm::clamp(cosine, -1.0f, 1.0f)));
}

bool CurveMath::PointInTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 point, float tolerance) {
    // Corners must run counter-clockwise. The tolerance is compared with cross products, so it
    // scales with edge length; a negative one admits points slightly outside.
    return Cross(b - a, point - a) >= tolerance && Cross(c - b, point - b) >= tolerance && Cross(a - c, point - c) >= tolerance;
}

// dx and dy must not both be 0. For dy 0, dx 2 and the point (5, 3) this gives 6 / 2 = 3.
float CurveMath::DistanceToLine(float dy, float dx, float x, float y) {
    return std::abs(dy * x - dx * y) / std::hypot(dy, dx);
}

float CurveMath::DistanceToLineAtAngle(float radians, float x, float y) {
    return DistanceToLine(std::sin(radians), std::cos(radians), x, y);
}

}  // namespace game
