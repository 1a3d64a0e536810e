// WorldText: what all texts in the world have in common. They stand in the plane of their node's x and y axes, around the
// node's place. Text3D shows a text as it is, WorldLabel reads tags.
#pragma once

#include <string>

#include "engine/graphics/Renderer.h"
#include "engine/graphics/TextLayout.h"

namespace engine {

class WorldText : public Renderer {
public:
    std::string text;
    std::shared_ptr<Font> font;
    float fontSize = 1;  // of the world
    float lineSpacing = 1.25f;
    TextAlign align = TextAlign::Center;
    Color color;
    Color outlineColor{0, 0, 0, 0};
    float outlineWidth = 0;  // share of the size
    FIELDS_OF(Renderer, text, font, fontSize, lineSpacing, align, color, outlineColor, outlineWidth)

    // As it stands now, also for measuring; its first line begins half its height above the node.
    const TextLayout& Layout() const;

    Bounds WorldBounds() const override;

protected:
    void Draw(DrawList& list) override;
    const std::shared_ptr<Material>& StandardMaterial() const override { return Material::Texts(); }

    virtual void LayOut(const TextStyle& style, const Color& opaque, TextLayout& laid) const { laid.Set(style, text, opaque); }

private:
    void AddGlyphs(DrawList& list, bool outlines) const;

    // As it was laid out. Opacity is added when it is drawn.
    mutable TextLayout layout;
    mutable std::string laidText;
    mutable TextStyle laidStyle;
    mutable Color laidColor;
};

}  // namespace engine
