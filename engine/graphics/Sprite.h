// Sprite: a texture or a part of one, with a size in the world.
//
// A ".png" file read as a sprite is the whole picture; an ".asset" file can cut out a part:
//     { "type": "Sprite", "texture": "Sprites/Sheet.png", "part": { "min": [0, 0], "max": [64, 64] } }
#pragma once

#include <memory>

#include "engine/graphics/Shapes.h"
#include "engine/graphics/Texture.h"

namespace engine {

class Sprite final : public Asset {
public:
    std::shared_ptr<Texture> texture;
    Rect part;                  // in pixels; empty: the whole texture
    Vector4 border{0};          // left, top, right, bottom in pixels: these stay unstretched on a canvas
    float pixelsPerUnit = 100;  // of the world
    FIELDS(texture, part, border, pixelsPerUnit)

    Vector2 PixelSize() const;
    Vector2 Size() const { return PixelSize() / pixelsPerUnit; }
    // Where it lies in its texture, from 0 to 1.
    Rect TexturePart() const;

    std::string KindName() const override { return "Sprite"; }
};

}  // namespace engine
