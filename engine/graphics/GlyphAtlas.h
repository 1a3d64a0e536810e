// GlyphAtlas: the glyphs of all fonts in few textures, filled on demand.
//
// It keeps for each point how far it lies from the glyph's edge, so one picture serves all sizes, growths and outlines.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/Shapes.h"
#include "engine/graphics/Texture.h"

struct hb_font_t;

namespace engine {

struct AtlasGlyph {
    Rect place;    // from the pen's point, in shares of the font's size, with a margin; empty for a blank
    Rect texture;  // in its page, from 0 to 1
    int page = 0;
};

class GlyphAtlas {
public:
    // Distances up to this share of the font's size are kept: 0 in the texture lies so far outside, 1 so far inside.
    static constexpr float Reach = 10.0f / 64;

    // What the texture holds where a glyph ends that has grown by a share of its size.
    static constexpr float EdgeFor(float growth) { return 0.5f - 0.5f * growth / Reach; }

    static AtlasGlyph Add(hb_font_t* font, uint32_t glyph, float unitsPerSize);
    // A horizontal stroke of this height in the middle of its place, to be stretched sideways.
    static const AtlasGlyph& Stroke();
    static constexpr float StrokeHeight = 0.06f;

    static const std::shared_ptr<Texture>& Page(int page);
};

}  // namespace engine
