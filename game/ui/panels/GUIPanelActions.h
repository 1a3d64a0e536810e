// GUIPanelActions: moves the point about which a rectangle grows, so that it grows out of what was touched.
#pragma once

#include "engine/ui/Rectangle.h"
#include "game/foundation/Namespace.h"

namespace game {

class GUIPanelActions final : public Component {
public:
    static inline Ref<GUIPanelActions> instance;

    // Of the target's first child, to the caller.
    static void effect_ChangePivotPointToCaller(const Node* caller, const Rectangle& target);
    // To a point of the world, seen from another rectangle.
    static void effect_ChangePivotPointToCaller(Vector2 point, const Rectangle& reference, Rectangle& target);

    void OnCreate() override { instance = this; }
};

}  // namespace game
