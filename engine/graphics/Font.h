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
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Fields.h"

namespace engine {

class Font;

class FontFace final : public Asset {
public:
    // Throws a std::runtime_error when the bytes are no font.
    explicit FontFace(std::string bytes);
    ~FontFace() override;

    const std::string& Bytes() const { return bytes; }
    bool HasGlyph(char32_t character) const;

    std::string KindName() const override { return "FontFace"; }
    std::shared_ptr<Asset> View(const std::type_info& wanted) override;

private:
    friend class GlyphAtlas;
    friend class TextShaper;
    struct Handles;

    std::string bytes;
    std::unique_ptr<Handles> handles;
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

    std::string KindName() const override { return "Font"; }
};

}  // namespace engine
