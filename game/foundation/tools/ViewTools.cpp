/*
 * Works out how much a camera shows at a distance or on the ground, and how far meshes, texts and
 * points reach in the world. The ground formulas take a camera that looks along z and is tilted
 * down by the pitch. Nothing is kept between calls, and sizes of meshes are measured anew from
 * their vertices.
 */
#include "game/foundation/tools/ViewTools.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Text3D.h"
#include "engine/scene/Node.h"

namespace game {

namespace {

float Tangent(float degrees) {
    return std::tan(glm::radians(degrees));
}

// Each vertex is taken into the world first, so rotation and scale count, and the cost grows with
// the mesh. The result holds the smallest value in x and the largest in y; an empty mesh gives 0
// and 0 instead of the infinities.
Vector2 WorldBounds(const Mesh& mesh, const Node& node, int axis) {
    Vector2 bounds(INFINITY, -INFINITY);
    for (const Vector3& position : mesh.Data().positions) {
        float value = node.PointToWorld(position)[axis];
        bounds = {std::min(bounds.x, value), std::max(bounds.y, value)};
    }
    return mesh.Data().positions.empty() ? Vector2(0) : bounds;
}

}  // namespace

Vector2 ViewTools::cameraViewportSize(float fieldOfViewDegrees, float aspect, float distance) {
    // With 90 degrees, distance 10 and aspect 0.5 the width is 2 * 1 * 10 * 0.5 = 10 and the
    // height 20.
    float width = 2 * Tangent(fieldOfViewDegrees / 2) * distance * aspect;
    return {width, width / aspect};
}

Vector2 ViewTools::cameraViewportSize_slow(const Camera& camera, float distance) {
    Vector3 corner = camera.ViewportToWorld({0, 0, distance});
    return {glm::distance(corner, camera.ViewportToWorld({1, 0, distance})),
            glm::distance(corner, camera.ViewportToWorld({0, 1, distance}))};
}

Vector3 ViewTools::cameraViewportSizeAtGroundLevel(const Vector3& cameraPosition, float groundY, float verticalFovDegrees,
                                                   float aspect, float pitchDegrees, float& depth, float& farWidth,
                                                   float& nearWidth) {
    float height = cameraPosition.y - groundY;
    // Angles are measured from straight down. From height 10 with pitch 45 and a field of view of
    // 30, the edges meet the ground at 10 * tan 30 = 5.8 and 10 * tan 60 = 17.3. The pitch must
    // exceed half the field of view, or the upper edge never meets the ground.
    float nearEnd = height * Tangent(90 - pitchDegrees - verticalFovDegrees / 2);
    float farEnd = height * Tangent(90 - pitchDegrees + verticalFovDegrees / 2);
    // Sine and not tangent, because it is multiplied by the length of the slanted edge ray, not by
    // the distance along the view.
    float widthByDistance = 2 * aspect * std::sin(glm::radians(verticalFovDegrees / 2));
    depth = farEnd - nearEnd;
    farWidth = widthByDistance * std::hypot(height, farEnd);
    nearWidth = widthByDistance * std::hypot(height, nearEnd);
    return cameraPosition + Vector3(0, -height, nearEnd + depth / 2);
}

Vector3 ViewTools::cameraViewportSizeAtGroundLevelOrtho(const Vector3& cameraPosition, float groundY, float orthographicSize,
                                                        float aspect, float pitchDegrees, float& depth, float& width) {
    depth = 2 * orthographicSize * std::cos(glm::radians(90 - pitchDegrees));
    width = 2 * orthographicSize * aspect;
    float ahead = (cameraPosition.y - groundY) * Tangent(90 - pitchDegrees);
    return {cameraPosition.x, groundY, cameraPosition.z + ahead};
}

Vector2 ViewTools::textMeshSize(const Text3D& text) {
    TextLayout layout({.font = text.font, .size = text.fontSize}, text.text);
    return {layout.Size().x * text.node->Scale().x, 0};
}

float ViewTools::GetWorldSpaceSizeX(const Mesh& mesh, const Node& node) {
    Vector2 bounds = GetWorldBoundsX(mesh, node);
    return bounds.y - bounds.x;
}

float ViewTools::GetWorldSpaceSizeZ(const Mesh& mesh, const Node& node) {
    Vector2 bounds = GetWorldBoundsZ(mesh, node);
    return bounds.y - bounds.x;
}

Vector2 ViewTools::GetWorldBoundsX(const Mesh& mesh, const Node& node) {
    return WorldBounds(mesh, node, 0);
}

Vector2 ViewTools::GetWorldBoundsZ(const Mesh& mesh, const Node& node) {
    return WorldBounds(mesh, node, 2);
}

Vector3 ViewTools::GetMinOrMaxBoundsForVector3Axels(bool minimum, std::span<const Vector3> points) {
    // Starting from a real point keeps 0 out of the result unless there are no points. Axes are
    // compared singly, so (1, 5, 0) and (3, 2, 0) have the minimum (1, 2, 0).
    Vector3 bounds = points.empty() ? Vector3(0) : points[0];
    for (const Vector3& point : points) bounds = minimum ? glm::min(bounds, point) : glm::max(bounds, point);
    return bounds;
}

Vector3 ViewTools::getDirection(const Node& from, const Node& to) {
    return getDirection(from.Position(), to.Position());
}

void ViewTools::SortVerticiesCounterClockWise(std::vector<Vector3>& points) {
    Vector3 middle(0);
    for (const Vector3& point : points) middle += point / static_cast<float>(points.size());
    std::ranges::stable_sort(points, {}, [&](const Vector3& point) {
        // The angle starts at +z and grows towards +x: +z is 0, +x 90, -z 180 and -x 270 degrees.
        // Height plays no part, and points at equal angles keep their order.
        float angle = std::atan2(point.x - middle.x, point.z - middle.z);
        return angle < 0 ? angle + glm::radians(360.0f) : angle;
    });
}

}  // namespace game
