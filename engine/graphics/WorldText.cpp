/*
 * Lays a text out when something about it has changed, and draws its glyphs as quads in the node's
 * plane. Measuring and drawing both go through Layout, which keeps its result until one of the
 * compared values differs.
 */
#include "engine/graphics/WorldText.h"

#include "engine/graphics/DrawList.h"
#include "engine/scene/Node.h"

namespace engine {

// Opacity is left out of the comparison, so fading a text doesn't lay it out again. Whatever else
// an override of LayOut reads won't cause a new layout.
const TextLayout& WorldText::Layout() const {
    Color opaque{color.r, color.g, color.b, 1};
    bool same = laidText == text && laidColor == opaque && laidStyle.font == font && laidStyle.size == fontSize &&
                laidStyle.lineSpacing == lineSpacing && laidStyle.align == align;
    if (same) return layout;
    laidText = text;
    laidColor = opaque;
    laidStyle = {.font = font, .size = fontSize, .lineSpacing = lineSpacing, .align = align};
    LayOut(laidStyle, opaque, layout);
    return layout;
}

Bounds WorldText::WorldBounds() const {
    Rect place = Layout().Place();
    Vector3 half(0, place.Size().y / 2, 0);
    return Moved({Vector3(place.min, 0) + half, Vector3(place.max, 0) + half}, node->ToWorld());
}

// All outlines are added before the first fill, not glyph by glyph.
void WorldText::Draw(DrawList& list) {
    if (outlineWidth > 0 && outlineColor.a > 0) AddGlyphs(list, true);
    AddGlyphs(list, false);
}

// Glyphs in a row on the same page share one call: pages 0, 0, 1 make a batch of two quads and one
// of one.
void WorldText::AddGlyphs(DrawList& list, bool outlines) const {
    const std::vector<TextLayout::Glyph>& glyphs = Layout().Glyphs();
    const Matrix& place = node->ToWorld();
    // The member can be read directly because Layout() has just brought it up to date.
    float up = layout.Size().y / 2;
    for (size_t i = 0, end; i < glyphs.size(); i = end) {
        for (end = i + 1; end < glyphs.size() && glyphs[end].page == glyphs[i].page;) end++;
        Texture* page = GlyphAtlas::Page(glyphs[i].page).get();
        std::span<Vertex2D> corners = list.AddQuads(end - i, *SharedMaterial(), page, Vector3(place[3]));
        for (size_t k = 0; k < corners.size(); k++) {
            const TextLayout::Glyph& glyph = glyphs[i + k / 4];
            Color paint = outlines ? outlineColor : glyph.color;
            // Glyphs were laid out opaque, so the text's own opacity comes in here, for outlines
            // too: 0.5 for the outline and 0.5 for the text give 0.25.
            paint.a *= outlines ? glyph.color.a * color.a : color.a;
            // Runs through the corners as (0,0), (0,1), (1,1), (1,0).
            Vector2 share(k % 4 > 1, k % 4 == 1 || k % 4 == 2);
            corners[k] = {.position = place * Vector4(glm::mix(glyph.place.min, glyph.place.max, share) + Vector2(0, up), 0, 1),
                          .texture = glm::mix(glyph.texture.min, glyph.texture.max, share),
                          .inside = Vector2(GlyphAtlas::EdgeFor(glyph.growth + (outlines ? outlineWidth : 0)), 0),
                          .color = ToColor32(paint)};
        }
    }
}

}  // namespace engine
