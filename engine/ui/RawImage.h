// RawImage: shows a texture, also one that a camera draws into.
#pragma once

#include "engine/graphics/Texture.h"
#include "engine/ui/Graphic.h"

namespace engine {

class RawImage final : public Graphic {
public:
    std::shared_ptr<Texture> texture;
    Rect part{{0, 0}, {1, 1}};  // that it shows
    FIELDS_OF(Graphic, texture, part)

    void Draw(Canvas2D& canvas, const Rectangle& rectangle) override {
        canvas.AddPicture(texture, rectangle.Area(), color, part);
    }
};

}  // namespace engine
