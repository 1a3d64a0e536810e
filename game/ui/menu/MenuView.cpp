/*
 * Widens the camera's field of view on narrow screens and raises its priority while its panel is
 * open.
 */
#include "game/ui/menu/MenuView.h"

#include "engine/ui/Canvas.h"
#include "game/ui/GUIPanels.h"

namespace game {

void MenuView::OnUpdate() {
    auto& view = *Get<VirtualCamera>();
    const Vector2 screen = Canvas::ScreenSize();
    // Twice as tall as wide doubles the tangent, so the width still spans the narrowest angle.
    const float needed = std::tan(glm::radians(narrowest / 2)) * screen.y / screen.x;
    view.fieldOfView = std::max(fieldOfView, glm::degrees(2 * std::atan(needed)));
    if (panel != PanelId::None) view.priority = GUIPanels::instance && GUIPanels::instance->isPanelActive(panel) ? 1 : -1;
}

}  // namespace game
