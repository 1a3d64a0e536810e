// PolygonEdgeHighlight: draws a line around the shape of its parent: its PolygonShape, or the corners of its mesh.
#pragma once

#include <vector>

#include "engine/graphics/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class PolygonEdgeHighlight final : public Component {
public:
    float lineWidth = 0.25f;
    float lineOffset = -0.125f;   // of its middle, to the left of each edge; below 0 to the right
    bool preferMesh = false;      // when the parent has both
    bool generateAtStart = true;  // else nothing is seen before `generate`
    int maxLines = -1;            // how many edges have one; below 0 all
    FIELDS(lineWidth, lineOffset, preferMesh, generateAtStart, maxLines)

    void generate();
    bool generated = false;
    void setRendererActive(bool on) { Get<MeshRenderer>()->SetEnabled(on); }

    void OnCreate() override;

private:
    using Point = glm::dvec2;

    std::vector<Point> Corners() const;
    static void AddLine(MeshData& data, const std::vector<Point>& corners, size_t edge, double right, double left);
};

}  // namespace game
