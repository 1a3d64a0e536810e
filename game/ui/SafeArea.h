// The part of the window that nothing of the device covers.
#pragma once

#include "engine/graphics/Shapes.h"
#include "engine/platform/Window.h"
#include "game/foundation/Namespace.h"

namespace game {

// As shares of the window's size.
inline Rect SafeArea() {
    if (!Window::IsOpen()) return {{0, 0}, {1, 1}};
    Window::Area area = Window::SafeArea();
    return {area.position / Window::Size(), (area.position + area.size) / Window::Size()};
}

}  // namespace game
