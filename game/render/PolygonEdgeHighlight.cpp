/*
 * Builds a flat mesh along the edges of the parent's outline and hands it to the MeshRenderer on
 * its own node. On creation it either generates at once or hides the renderer until `generate` is
 * called. That collects the corners, brings the width to the node's scale and adds one strip of
 * four vertices for each edge. Neighbours are looked up around the end of the list, so the last
 * edge leads back to the first corner.
 */
#include "game/render/PolygonEdgeHighlight.h"

#include "game/render/PolygonShape.h"

namespace game {

namespace {

double Direction(const glm::dvec2& from, const glm::dvec2& to) {
    return std::atan2(to.y - from.y, to.x - from.x);
}

glm::dvec2 Turn(const glm::dvec2& point, double angle) {
    const double sine = std::sin(angle), cosine = std::cos(angle);
    return {point.x * cosine - point.y * sine, point.x * sine + point.y * cosine};
}

}  // namespace

void PolygonEdgeHighlight::OnCreate() {
    if (generateAtStart)
        generate();
    else
        setRendererActive(false);
}

// The shape wins unless `preferMesh` is set and the mesh has corners. With neither, the list is
// empty and so is the generated mesh.
std::vector<PolygonEdgeHighlight::Point> PolygonEdgeHighlight::Corners() const {
    const Node* parent = node->Parent();
    const auto* shape = parent ? parent->Get<PolygonShape>() : nullptr;
    const auto* renderer = parent ? parent->Get<MeshRenderer>() : nullptr;
    const std::vector<Vector3> ofMesh = renderer && renderer->mesh ? renderer->mesh->Data().positions : std::vector<Vector3>();
    if (shape && (ofMesh.empty() || !preferMesh)) return {shape->points.begin(), shape->points.end()};
    return {ofMesh.begin(), ofMesh.end()};
}

void PolygonEdgeHighlight::generate() {
    generated = true;
    const std::vector<Point> corners = Corners();
    const size_t lines = maxLines < 0 ? corners.size() : std::min(corners.size(), static_cast<size_t>(maxLines));
    const double scale = (node->Scale().x + node->Scale().y) / 2;
    // Dividing by the mean of the x and y scale keeps the line as wide as set: 0.25 at scale 2
    // becomes 0.125 here. Scale 0 gives width 0 instead of a division by zero.
    const double width = scale != 0 ? lineWidth / scale : 0, offset = scale != 0 ? lineOffset / scale : 0;

    auto mesh = std::make_shared<Mesh>();
    mesh->name = "Generated mesh";
    // At scale 1 the defaults give 0.125 + 0.125 = 0.25 to the right and 0 to the left, so the
    // strip lies wholly on one side of the edge.
    for (size_t i = 0; i < lines; i++) AddLine(mesh->Edit(), corners, i, width / 2 - offset, width / 2 + offset);
    Get<MeshRenderer>()->mesh = std::move(mesh);
    if (!generateAtStart) setRendererActive(true);
}

// A strip along the edge, as wide to the right and to the left as told. Its ends are cut so that it meets its neighbours.
void PolygonEdgeHighlight::AddLine(MeshData& data, const std::vector<Point>& corners, size_t edge, double right, double left) {
    const size_t count = corners.size();
    const Point before = corners[(edge + count - 1) % count], from = corners[edge], to = corners[(edge + 1) % count],
                after = corners[(edge + 2) % count];
    const double along = Direction(from, to);
    // Half the turn at each corner gives the slant of the cut. A left turn of 90 degrees has tan
    // 45 = 1, so the right side reaches further by its full width. A jump of a whole turn between
    // two angles does no harm, as the tangent repeats after half a turn.
    const double atStart = std::tan((along - Direction(before, from)) / 2), atEnd = std::tan((Direction(to, after) - along) / 2);
    const Point start = Turn(from, -along), end = Turn(to, -along);  // the edge runs along x

    // Taken before the vertices are added, so that the triangles point at this strip and not at
    // earlier ones.
    const auto first = static_cast<uint32_t>(data.positions.size());
    for (const Point& corner :
         {Point(start.x - atStart * right, start.y - right), Point(start.x + atStart * left, start.y + left),
          Point(end.x + atEnd * right, end.y - right), Point(end.x - atEnd * left, end.y + left)}) {
        data.positions.emplace_back(Vector2(Turn(corner, along)), 0);
        data.normals.emplace_back(0, 0, -1);
    }
    for (Vector2 place : {Vector2(1, 0), Vector2(0, 0), Vector2(1, 1), Vector2(0, 1)}) data.texture[0].push_back(place);
    // Both triangles wind so that they face towards negative z, as the normals do.
    for (uint32_t corner : {0, 1, 3, 0, 3, 2}) data.triangles.push_back(first + corner);
}

}  // namespace game
