// SpriteRenderer: shows a sprite at its node, in the plane of its x and y axes.
#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/graphics/Sprite.h"

namespace engine {

class SpriteRenderer final : public Renderer {
public:
    std::shared_ptr<Sprite> sprite;  // none shows nothing
    Color color;
    FIELDS_OF(Renderer, sprite, color)

    // Before the node's scale; 0 without a sprite.
    Vector2 Size() const { return sprite ? sprite->Size() : Vector2(0); }
    Bounds WorldBounds() const override;

protected:
    void Draw(DrawList& list) override;
    const std::shared_ptr<Material>& StandardMaterial() const override { return Material::Sprites(); }
};

}  // namespace engine
