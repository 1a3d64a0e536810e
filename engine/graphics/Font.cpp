/*
 * Reads a font file through HarfBuzz and answers which glyph a character has and how it looks in
 * the atlas. A FontFace owns the file's bytes and the shaper built on them, and keeps the glyphs
 * it has drawn. A Font points to a face and turns to its fallbacks, in order, for characters that
 * the face lacks.
 */
#include "engine/graphics/Font.h"

#include <hb-ot.h>
#include <hb.h>

#include <stdexcept>

namespace engine {

FontFace::FontFace(std::string content) : bytes(std::move(content)) {
    // HarfBuzz reads `bytes` in place, so they must neither change nor move while the shaper
    // lives.
    hb_blob_t* blob =
        hb_blob_create(bytes.data(), static_cast<unsigned>(bytes.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    hb_blob_destroy(blob);
    // For bytes it can't read HarfBuzz gives an empty face, not null, so the glyph count is the
    // test.
    if (hb_face_get_glyph_count(face) == 0) {
        hb_face_destroy(face);
        throw std::runtime_error("not a font, or one without glyphs");
    }
    shaper = hb_font_create(face);
    unitsPerSize = static_cast<float>(hb_face_get_upem(face));
    hb_face_destroy(face);  // lives on with the shaper
    hb_position_t height = 0;
    if (hb_ot_metrics_get_position(shaper, HB_OT_METRICS_TAG_CAP_HEIGHT, &height) && height > 0)
        capitalHeight = static_cast<float>(height) / unitsPerSize;
}

FontFace::~FontFace() {
    hb_font_destroy(shaper);
}

uint32_t FontFace::GlyphOf(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(shaper, character, &glyph) ? glyph : 0;
}

const AtlasGlyph& FontFace::Glyph(uint32_t glyph) {
    auto known = glyphs.find(glyph);
    if (known == glyphs.end()) known = glyphs.emplace(glyph, GlyphAtlas::Add(shaper, glyph, unitsPerSize)).first;
    return known->second;
}

std::shared_ptr<Asset> FontFace::View(const std::type_info& wanted) {
    if (wanted != typeid(Font)) return nullptr;
    // Held weakly, since the view holds this face: two strong pointers would keep both alive
    // forever.
    std::shared_ptr<Font> view = font.lock();
    if (!view) {
        view = std::make_shared<Font>();
        view->name = name;
        view->face = shared_from_this();
        font = view;
    }
    return view;
}

bool Font::HasGlyph(char32_t character, bool withFallbacks) const {
    return Has(character) || (withFallbacks && &FontFor(character) != this);
}

const Font& Font::FontFor(char32_t character) const {
    if (Has(character)) return *this;
    for (const auto& fallback : fallbacks)
        if (fallback && fallback->Has(character)) return *fallback;
    return *this;
}

}  // namespace engine
