// Geometry in the plane. Angles are radians where nothing else is said.
#pragma once

#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"

namespace game {

class CurveMath {
public:
    // Counter-clockwise about the origin.
    static void Rotate2D(float& x, float& y, float radians);
    static Vector3 RotatedPoint(float x, float y, float radians);

    // The angle at a, in degrees.
    static float TriangleAngle(Vector2 a, Vector2 b, Vector2 c);
    static bool IsBetween(float low, float value, float high) { return low <= value && value <= high; }
    // For counter-clockwise corners: whether the point lies inside by this margin.
    static bool PointInTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 point, float tolerance);
    // Of (x, y) from the line through the origin.
    static float DistanceToLine(float dy, float dx, float x, float y);
    static float DistanceToLineAtAngle(float radians, float x, float y);
};

}  // namespace game
