/*
 * Draws a sprite as one quad centred on its node, with corners moved into the world here and
 * coloured alike.
 */
#include "engine/graphics/SpriteRenderer.h"

#include "engine/graphics/DrawList.h"
#include "engine/scene/Node.h"

namespace engine {

Bounds SpriteRenderer::WorldBounds() const {
    Vector3 half(Size() * 0.5f, 0);
    return Moved({-half, half}, node->ToWorld());
}

void SpriteRenderer::Draw(DrawList& list) {
    if (!sprite || !sprite->texture) return;
    const Matrix& place = node->ToWorld();
    std::span<Vertex2D> corners = list.AddQuads(1, *SharedMaterial(), sprite->texture.get(), Vector3(place[3]));
    Rect part = sprite->TexturePart();
    Color32 paint = ToColor32(color);
    Vector2 size = Size();
    for (size_t i = 0; i < 4; i++) {
        // The corners go lower left, upper left, upper right, lower right: i = 2 gives (1, 1). The
        // same share picks the place, the texture point and the inside value.
        Vector2 share(i > 1, i == 1 || i == 2);
        corners[i] = {.position = place * Vector4((share - 0.5f) * size, 0, 1),
                      .texture = glm::mix(part.min, part.max, share),
                      .inside = share,
                      .color = paint};
    }
}

}  // namespace engine
