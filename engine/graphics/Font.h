// Font: how text is drawn. FontFace: the letters of a ".ttf" or ".otf" file.
//
// A file read as a font has no fallbacks and is drawn as it is; an ".asset" file can say more:
//     { "type": "Font", "face": "Fonts/Quicksand-Bold.ttf", "growth": 0.04, "spacing": 0.02,
//       "fallbacks": ["Fonts/Manrope-ExtraBold.ttf"] }
//
// All measures but pixels are shares of the font's size.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Fields.h"
#include "engine/graphics/GlyphAtlas.h"

struct hb_font_t;

namespace engine {

class Font;

class FontFace final : public Asset, public std::enable_shared_from_this<FontFace> {
public:
    // Any thread. Throws a std::runtime_error when the bytes are no font.
    explicit FontFace(std::string bytes);
    ~FontFace() override;

    const std::string& Bytes() const { return bytes; }
    // 0 when the face lacks the character.
    uint32_t GlyphOf(char32_t character) const;
    float CapitalHeight() const { return capitalHeight; }

    // For text shaping, of HarfBuzz; its units are this many to the font's size.
    hb_font_t* Shaper() const { return shaper; }
    float UnitsPerSize() const { return unitsPerSize; }
    // Drawn into the atlas at the first call.
    const AtlasGlyph& Glyph(uint32_t glyph);

    std::string KindName() const override { return "FontFace"; }
    // As Font: as it is, without fallbacks.
    std::shared_ptr<Asset> View(const std::type_info& wanted) override;

private:
    std::string bytes;
    hb_font_t* shaper = nullptr;
    float unitsPerSize = 1, capitalHeight = 0.7f;
    std::unordered_map<uint32_t, AtlasGlyph> glyphs;
    std::weak_ptr<Font> font;
};

class Font final : public Asset {
public:
    std::shared_ptr<FontFace> face;
    float growth = 0;                              // an outline of the text's own colour, with round corners
    float spacing = 0;                             // between letters
    bool evenDigits = false;                       // all of one width, for counters
    std::vector<std::shared_ptr<Font>> fallbacks;  // asked in turn for characters that the face lacks
    FIELDS(face, growth, spacing, evenDigits, fallbacks)

    bool HasGlyph(char32_t character, bool withFallbacks = true) const;
    // This font, or the fallback that has the character; this one when none has it.
    const Font& FontFor(char32_t character) const;

    std::string KindName() const override { return "Font"; }

private:
    bool Has(char32_t character) const { return face && face->GlyphOf(character); }
};

}  // namespace engine
