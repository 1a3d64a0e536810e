// WorldLabel: a text with tags in the world, in the plane of its node's x and y axes, around the node's place.
#pragma once

#include <string>

#include "engine/graphics/Canvas2D.h"
#include "engine/graphics/Renderer.h"
#include "engine/ui/RichText.h"

namespace engine {

class WorldLabel final : public Renderer {
public:
    WorldLabel() { picture.visible = false; }  // it is drawn as a part of the world

    std::string text;
    std::shared_ptr<Font> font;
    float fontSize = 1;  // of the world
    float lineSpacing = 1.25f;
    TextAlign align = TextAlign::Center;
    Color color;
    Color outlineColor{0, 0, 0, 0};
    float outlineWidth = 0;  // share of the size
    FIELDS_OF(Renderer, text, font, fontSize, lineSpacing, align, color, outlineColor, outlineWidth)

    Bounds WorldBounds() const override;

protected:
    void Draw(DrawList& list) override;
    const std::shared_ptr<Material>& StandardMaterial() const override { return Material::Texts(); }

private:
    void LayOut() const;

    Canvas2D picture;
    // As it was laid out.
    mutable TextLayout glyphs;
    mutable std::string laidText;
    mutable TextStyle laidStyle;
    mutable Color laidColor;
};

}  // namespace engine
