/*
 * Gives a sprite's size in pixels and its place in the texture, with an empty part standing for
 * all of it.
 */
#include "engine/graphics/Sprite.h"

namespace engine {

Vector2 Sprite::PixelSize() const {
    Vector2 size = part.Size();
    return size != Vector2(0) || !texture ? size : texture->Size();
}

Rect Sprite::TexturePart() const {
    if (!texture || part.Size() == Vector2(0)) return {{0, 0}, {1, 1}};
    return {part.min / texture->Size(), part.max / texture->Size()};
}

}  // namespace engine
