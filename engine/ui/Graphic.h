// Graphic: a piece of the user interface that is seen, touched, or both. It fills its node's rectangle.
//
// A plain one shows nothing, yet takes touches. Of several on one node the later lies in front, and the first takes the touches.
#pragma once

#include "engine/graphics/Canvas2D.h"
#include "engine/ui/Rectangle.h"

namespace engine {

class Graphic : public Component {
public:
    Color color;
    std::shared_ptr<Material> material;  // none: the usual one
    bool touchable = true;               // pointers find it, also when it can't be seen
    FIELDS(color, material, touchable)

    // Adds what it shows, in the node's own units. The canvas's transform, material and clips are set.
    virtual void Draw(Canvas2D&, const Rectangle&) {}
    // The part of the node's space that it may paint.
    virtual Rect Reach(const Rectangle& rectangle) { return rectangle.Area(); }
};

}  // namespace engine
