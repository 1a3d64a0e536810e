/*
 * Each late update samples the pattern's offsets along the way and joins them with debug lines,
 * from the node's position on.
 */
#include "game/debug/gizmos/PathDrawer.h"

#include "engine/graphics/DebugLines.h"

namespace game {

void PathDrawer::OnLateUpdate() {
    constexpr Color Axis{0, 1, 0, 1};
    if (!pattern || sampleRate < 1) return;
    auto offsetAt = [&](float way) { return pattern->GetOffset(way, forwadDirection, rightDirection); };
    const Vector3 start = node->Position(), first = offsetAt(0);
    Vector3 before = start;
    for (int i = 1; i <= pathLength * sampleRate; i++) {
        const float way = static_cast<float>(i) / static_cast<float>(sampleRate);
        // The offset at 0 is taken off, so the path begins at the node even if the pattern's own
        // offsets don't begin at zero.
        const Vector3 point = start + offsetAt(way) - first;
        DebugLines::Draw(before, point);
        if (drawSampleLines) DebugLines::Draw(point, start + forwadDirection * glm::dot(point - start, forwadDirection), Axis);
        before = point;
    }
    if (drawMiddleLine) DebugLines::Draw(start, start + forwadDirection * static_cast<float>(pathLength), Axis);
}

}  // namespace game
