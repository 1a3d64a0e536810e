// NodeOffset: moves a rectangle away from its place for a while. Whoever places it meanwhile, such as a layout or a change of the
// window's size, may do so.
#pragma once

#include "engine/ui/Rectangle.h"
#include "game/foundation/Namespace.h"

namespace game {

class NodeOffset {
public:
    void Set(Node& node, Vector2 offset) {
        auto* rectangle = node.Get<Rectangle>();
        if (!rectangle) return;
        const Vector2 now = rectangle->AnchoredPosition();
        if (glm::distance(now, lastPlace) > Rounding) lastOffset = Vector2(0);  // it was placed anew
        rectangle->SetAnchoredPosition(now - lastOffset + offset);
        lastOffset = offset;
        lastPlace = rectangle->AnchoredPosition();
    }

private:
    static constexpr float Rounding = 0.01f;
    Vector2 lastOffset{0}, lastPlace{0};
};

}  // namespace game
