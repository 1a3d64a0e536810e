// MissionRoad: the road that leads through all missions of the journal, behind them. It winds once to each side in a chapter. It
// stands on the node that has the chapters, in a scroll view.
#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "game/foundation/Namespace.h"

namespace game {

class MissionRoad final : public Graphic {
public:
    std::shared_ptr<Sprite> sprite;  // a stretch of it, from its left edge to its right one
    FIELDS_OF(Graphic, sprite)

    // How far to the right of the middle it passes a mission, or a place between two.
    static float PlaceAt(float mission);

    void Draw(Canvas2D& canvas, const Rectangle& rectangle) override;

private:
    void DrawPiece(Canvas2D& canvas, int mission, const Rect& area) const;
};

}  // namespace game
