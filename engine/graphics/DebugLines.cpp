/*
 * Keeps lines until their time is over and adds each to a camera's draw list as a thin quad turned
 * towards that camera.
 */
#include "engine/graphics/DebugLines.h"

#include <vector>

#include "engine/core/Time.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Material.h"

namespace engine {

namespace {

struct Line {
    Vector3 from, to;
    Color color;
    double end;
};
std::vector<Line> lines;

}  // namespace

void DebugLines::Draw(const Vector3& from, const Vector3& to, const Color& color, float seconds) {
    // With 0 seconds the end is now: the cameras of this frame still get the line, then EndFrame
    // drops it.
    lines.push_back({from, to, color, Time::Now() + seconds});
}

void DebugLines::AddTo(DrawList& list) {
    constexpr float width = 0.002f;  // by the distance from the camera
    for (const Line& line : lines) {
        std::span<Vertex2D> corners = list.AddQuads(1, *Material::Sprites(), nullptr, (line.from + line.to) * 0.5f);
        Vector3 side = glm::cross(line.to - line.from, list.Forward());
        float length = glm::length(side);
        // A line straight along the view has no side: it stays 0, and the quad has no area.
        if (length > 0) side *= width / length;
        // Grows with the depth, so that perspective leaves the line equally wide: at depth 10 it
        // reaches 0.02 to each side.
        auto out = [&](const Vector3& end) { return side * std::abs(glm::dot(end - list.Eye(), list.Forward())); };
        corners[0] = {.position = line.from - out(line.from), .color = ToColor32(line.color)};
        corners[1] = {.position = line.from + out(line.from), .color = ToColor32(line.color)};
        corners[2] = {.position = line.to + out(line.to), .color = ToColor32(line.color)};
        corners[3] = {.position = line.to - out(line.to), .color = ToColor32(line.color)};
    }
}

void DebugLines::EndFrame() {
    std::erase_if(lines, [](const Line& line) { return line.end <= Time::Now(); });
}

}  // namespace engine
