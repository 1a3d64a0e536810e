/*
 * Lays out a text when something about it has changed and draws its glyphs as quads in the world.
 * Drawing and bounds share one kept layout, and both lift it by half its height so that the node
 * is at its middle.
 */
#include "engine/graphics/Text3D.h"

#include "engine/graphics/DrawList.h"
#include "engine/scene/Node.h"

namespace engine {

const TextLayout& Text3D::Layout() const {
    // Colours and outline are not compared: they are applied while drawing, so changing them needs
    // no new layout.
    bool same = laidText == text && laidStyle.font == font && laidStyle.size == size && laidStyle.lineSpacing == lineSpacing &&
                laidStyle.align == align;
    if (same) return layout;
    laidText = text;
    laidStyle = {.font = font, .size = size, .lineSpacing = lineSpacing, .align = align};
    layout.Set(laidStyle, text);
    return layout;
}

Bounds Text3D::WorldBounds() const {
    Rect place = Layout().Place();
    // The layout hangs down from y = 0. With a height of 2 it goes from -2 to 0, and this makes it
    // -1 to 1.
    Vector3 half(0, place.Size().y / 2, 0);
    return Moved({Vector3(place.min, 0) + half, Vector3(place.max, 0) + half}, node->ToWorld());
}

void Text3D::Draw(DrawList& list) {
    const TextLayout& laid = Layout();
    // The outline is the same glyphs grown wider, added first so that the letters come after it.
    if (outlineWidth > 0 && outlineColor.a > 0) AddGlyphs(list, laid, outlineColor, outlineWidth);
    AddGlyphs(list, laid, color, 0);
}

void Text3D::AddGlyphs(DrawList& list, const TextLayout& laid, const Color& paint, float growth) {
    const Matrix& place = node->ToWorld();
    float up = laid.Size().y / 2;
    const std::vector<TextLayout::Glyph>& glyphs = laid.Glyphs();
    // Each stretch of neighbours on one atlas page becomes one call, as a call takes one texture:
    // pages 0, 0, 1, 0 give three.
    for (size_t i = 0, end; i < glyphs.size(); i = end) {
        for (end = i + 1; end < glyphs.size() && glyphs[end].page == glyphs[i].page;) end++;
        Texture* page = GlyphAtlas::Page(glyphs[i].page).get();
        std::span<Vertex2D> corners = list.AddQuads(end - i, *SharedMaterial(), page, Vector3(place[3]));
        for (size_t k = 0; k < corners.size(); k++) {
            // Four corners belong to a glyph, so corners 4 to 7 are those of glyph i + 1.
            const TextLayout::Glyph& glyph = glyphs[i + k / 4];
            Vector2 share(k % 4 > 1, k % 4 == 1 || k % 4 == 2);
            corners[k] = {.position = place * Vector4(glm::mix(glyph.place.min, glyph.place.max, share) + Vector2(0, up), 0, 1),
                          .texture = glm::mix(glyph.texture.min, glyph.texture.max, share),
                          .inside = Vector2(GlyphAtlas::EdgeFor(glyph.growth + growth), 0),
                          .color = ToColor32(paint)};
        }
    }
}

}  // namespace engine
