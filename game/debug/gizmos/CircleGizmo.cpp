/*
 * Draws 32 lines anew at each late update, one per 11.25 degrees; corner 32 lies at 360 degrees
 * and closes the circle.
 */
#include "game/debug/gizmos/CircleGizmo.h"

#include "engine/graphics/DebugLines.h"

namespace game {

void CircleGizmo::OnLateUpdate() {
    constexpr int Sides = 32;
    auto corner = [this](int i) {
        return node->Position() + AngleAxis(360.0f / Sides * static_cast<float>(i), Up) * Forward * radius;
    };
    for (int i = 0; i < Sides; i++) DebugLines::Draw(corner(i), corner(i + 1), drawColor);
}

}  // namespace game
