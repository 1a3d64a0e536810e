#include "game/debug/gizmos/PathDrawer.h"

#include "engine/graphics/DebugLines.h"

namespace game {

void PathDrawer::OnLateUpdate() {
    constexpr Color Axis{0, 1, 0, 1};
    if (!pattern || sampleRate < 1) return;
    const Vector3 start = node->Position();
    auto pointAt = [&](float way) { return start + pattern->GetOffset(way, forwadDirection, rightDirection); };
    Vector3 before = pointAt(0);
    for (int i = 1; i <= pathLength * sampleRate; i++) {
        const float way = static_cast<float>(i) / static_cast<float>(sampleRate);
        const Vector3 point = pointAt(way);
        DebugLines::Draw(before, point);
        if (drawSampleLines) DebugLines::Draw(point, start + forwadDirection * glm::dot(point - start, forwadDirection), Axis);
        before = point;
    }
    if (drawMiddleLine) DebugLines::Draw(start, start + forwadDirection * static_cast<float>(pathLength), Axis);
}

}  // namespace game
