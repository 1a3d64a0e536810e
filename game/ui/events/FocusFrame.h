// FocusFrame: lies around what the keyboard has chosen, and below all that lies on it: badges and prices reach over the edge.
#pragma once

#include "engine/ui/Graphic.h"
#include "game/foundation/Namespace.h"

namespace game {

class FocusFrame final : public Graphic {
public:
    static constexpr float Width = 14;  // in the node's units

    std::shared_ptr<Sprite> sprite;
    FIELDS_OF(Graphic, sprite)

    void Draw(Canvas2D& canvas, const Rectangle& rectangle) override { canvas.AddSprite(sprite, Reach(rectangle), color); }
    Rect Reach(const Rectangle& rectangle) override {
        const Rect area = rectangle.Area();
        return {area.min - Width, area.max + Width};
    }
};

}  // namespace game
