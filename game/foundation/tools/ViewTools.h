// Sizes of what cameras see and of what stands in the world. Angles are degrees. Part of Tools.
#pragma once

#include <span>
#include <vector>

#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Camera;
class Mesh;
class Node;
class Text3D;
}  // namespace engine

namespace game {

class ViewTools {
public:
    // Width and height of the view at a distance; the first from the field of view along the width.
    static Vector2 cameraViewportSize(float fieldOfViewDegrees, float aspect, float distance);
    static Vector2 cameraViewportSize_slow(const Camera& camera, float distance);
    // The part of the ground that a camera sees which looks down by the pitch: its middle, its depth, and its widths at
    // the far and the near end.
    static Vector3 cameraViewportSizeAtGroundLevel(const Vector3& cameraPosition, float groundY, float verticalFovDegrees,
                                                   float aspect, float pitchDegrees, float& depth, float& farWidth,
                                                   float& nearWidth);
    static Vector3 cameraViewportSizeAtGroundLevelOrtho(const Vector3& cameraPosition, float groundY, float orthographicSize,
                                                        float aspect, float pitchDegrees, float& depth, float& width);
    static Vector2 spriteViewportSize(const Vector3& a, const Vector3& b, Vector2 c) { return Vector2(a) * Vector2(b) / c; }
    // Its width in the world; the height is 0.
    static Vector2 textMeshSize(const Text3D& text);

    static float GetWorldSpaceSizeX(const Mesh& mesh, const Node& node);
    static float GetWorldSpaceSizeZ(const Mesh& mesh, const Node& node);
    static Vector2 GetWorldBoundsX(const Mesh& mesh, const Node& node);  // smallest and largest x
    static Vector2 GetWorldBoundsZ(const Mesh& mesh, const Node& node);
    // The smallest or largest value of each axis.
    static Vector3 GetMinOrMaxBoundsForVector3Axels(bool minimum, std::span<const Vector3> points);

    static Vector3 getDirection(const Vector3& from, const Vector3& to) { return glm::normalize(to - from); }
    static Vector3 getDirection(const Node& from, const Node& to);
    static double RadianToDegree(double radians) { return radians * 57.29577791868205; }
    static double DegreeToRadian(double degrees) { return degrees * 3.1415927410125732 / 180; }
    // By their angle around their middle, seen on the ground.
    static void SortVerticiesCounterClockWise(std::vector<Vector3>& points);
};

}  // namespace game
