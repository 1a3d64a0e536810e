// Text3D: a plain text in the world, in the plane of its node's x and y axes, around the node's place.
#pragma once

#include <string>

#include "engine/graphics/Renderer.h"
#include "engine/graphics/TextLayout.h"

namespace engine {

class Text3D final : public Renderer {
public:
    std::string text;
    std::shared_ptr<Font> font;
    float size = 1;  // of the world
    float lineSpacing = 1.25f;
    TextAlign align = TextAlign::Center;
    Color color;
    Color outlineColor{0, 0, 0, 0};
    float outlineWidth = 0;  // share of the size
    FIELDS_OF(Renderer, text, font, size, lineSpacing, align, color, outlineColor, outlineWidth)

    // As it stands now, also for measuring; its first line begins half its height above the node.
    const TextLayout& Layout() const;

    Bounds WorldBounds() const override;

protected:
    void Draw(DrawList& list) override;
    const std::shared_ptr<Material>& StandardMaterial() const override { return Material::Texts(); }

private:
    void AddGlyphs(DrawList& list, const TextLayout& laid, const Color& paint, float growth);

    // As it was laid out.
    mutable TextLayout layout;
    mutable std::string laidText;
    mutable TextStyle laidStyle;
};

}  // namespace engine
