/*
 * Turns runs of text into placed glyphs in three steps. ToLetters shapes the text with HarfBuzz
 * into one flat list of letters, BreakLines cuts that list at line ends and at the box's width,
 * and EndLine places each line, adding glyphs, boxes and underlines and widening the common
 * rectangle. Letters refer to their run by index, so the runs must stay until Set returns. The
 * list of letters is in memory shared by all layouts and is used up within the same call.
 */
#include "engine/graphics/TextLayout.h"

#include <hb.h>

#include <algorithm>

#include "engine/core/Text.h"

namespace engine {

// A shaped glyph, or a line end.
struct TextLayout::Letter {
    char32_t character;
    const Font* font;
    uint32_t glyph;
    // Index into the runs given to Set; EndLine takes colour, id and underline from there.
    size_t run;
    float advance;   // pixels, as all here
    Vector2 offset;  // from the pen's point
};

namespace {

bool IsSpace(char32_t character) {
    return character == ' ' || character == '\t' || character == 0x3000;
}

// Han characters, kana and their punctuation: lines may break between any two.
bool IsEastAsian(char32_t character) {
    return (character >= 0x2E80 && character < 0xA000) || (character >= 0xF900 && character < 0xFB00) ||
           (character >= 0xFF00 && character < 0xFFF0) || (character >= 0x20000 && character < 0x30000);
}

bool MayBreakBetween(char32_t before, char32_t after) {
    // Closing marks, small kana and the like may not begin a line, opening brackets may not end
    // one. Both lists count only where an East Asian character is on one side of the gap.
    constexpr std::u32string_view neverFirst =
                                      U"、。，．！？：；ー）」』】〉》・…々ぁぃぅぇぉっゃゅょァィゥェォッャュョ,.!?:;)]%",
                                  neverLast = U"（「『【〈《([";
    // Blanks stay with the line before them, so the break comes after the last of several.
    if (IsSpace(after)) return false;
    if (IsSpace(before) || before == '-') return true;
    if (!IsEastAsian(before) && !IsEastAsian(after)) return false;
    return neverFirst.find(after) == neverFirst.npos && neverLast.find(before) == neverLast.npos;
}

// Marks go with the letter before them.
bool IsMark(char32_t character) {
    switch (hb_unicode_general_category(hb_unicode_funcs_get_default(), character)) {
        case HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK:
        case HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK:
        case HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK:
        case HB_UNICODE_GENERAL_CATEGORY_FORMAT:
            return true;
        default:
            return false;
    }
}

// Characters of one run and font.
void Shape(std::u32string_view text, const Font& font, hb_buffer_t* buffer) {
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(text.data()), static_cast<int>(text.size()), 0,
                        static_cast<int>(text.size()));
    // Clearing also forgot the script and language of the previous piece; they are guessed anew
    // from this text.
    hb_buffer_guess_segment_properties(buffer);
    // Must follow the guess, which would choose right to left for some scripts, while the pen in
    // EndLine only goes right.
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    // Letters that are set apart don't join.
    const std::array<hb_feature_t, 2> features{
        hb_feature_t{HB_TAG('t', 'n', 'u', 'm'), font.evenDigits, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
        hb_feature_t{HB_TAG('l', 'i', 'g', 'a'), font.spacing == 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END}};
    hb_shape(font.face->Shaper(), buffer, features.data(), features.size());
}

}  // namespace

void TextLayout::Set(const TextStyle& style, std::string_view text, const Color& color) {
    TextRun run{.text = text, .color = color};
    Set(style, std::span(&run, 1));
}

void TextLayout::Set(const TextStyle& style, std::span<const TextRun> runs) {
    lineCount = 0;
    place = {};
    boxes.clear();
    glyphs.clear();
    // Without a font the layout stays empty, with no lines at all.
    if (style.font && style.font->face) BreakLines(style, runs, ToLetters(style, runs));
}

std::span<const TextLayout::Letter> TextLayout::ToLetters(const TextStyle& style, std::span<const TextRun> runs) {
    static hb_buffer_t* const buffer = hb_buffer_create();
    static std::vector<Letter> letters;  // the memory of these two serves all layouts
    static std::u32string text;
    letters.clear();
    for (size_t run = 0; run < runs.size(); run++) {
        ToCodePoints(runs[run].text, text);
        const Font* font = style.font.get();
        for (size_t start = 0, end; start < text.size(); start = end) {
            if (text[start] == '\n') {
                letters.push_back({.character = '\n', .font = font, .run = run});
                end = start + 1;
                continue;
            }
            font = &style.font->FontFor(text[start]);
            // A piece goes on while the same font serves its characters. A mark never ends it, so
            // it is shaped together with its letter.
            for (end = start + 1; end < text.size() && text[end] != '\n'; end++)
                if (!IsMark(text[end]) && &style.font->FontFor(text[end]) != font) break;
            std::u32string_view piece = std::u32string_view(text).substr(start, end - start);
            Shape(piece, *font, buffer);

            unsigned count = 0;
            const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
            const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
            // Turns the shaper's units into pixels at this size.
            float unit = style.size / font->face->UnitsPerSize();
            // HarfBuzz may join characters or split one, so letters are counted by glyph. The
            // cluster is an index into the piece and gives the character that line breaking looks
            // at.
            for (unsigned i = 0; i < count; i++)
                letters.push_back({.character = piece[infos[i].cluster],
                                   .font = font,
                                   .glyph = infos[i].codepoint,
                                   .run = run,
                                   .advance = static_cast<float>(places[i].x_advance) * unit + font->spacing * style.size,
                                   .offset = Vector2(places[i].x_offset, places[i].y_offset) * unit});
        }
    }
    return letters;
}

// Goes through the letters once, remembering the last place where a break is allowed. Take letters
// 10 wide, a box of 50 and "ab cdef": the break is noted before c, e brings the width to 60, "ab "
// is ended and counting starts again at c.
void TextLayout::BreakLines(const TextStyle& style, std::span<const TextRun> runs, std::span<const Letter> all) {
    size_t start = 0, lastBreak = 0;
    float width = 0;
    for (size_t i = 0; i < all.size(); i++) {
        if (all[i].character == '\n') {
            EndLine(style, runs, all.subspan(start, i - start));
            start = lastBreak = i + 1;
            width = 0;
            continue;
        }
        if (i > start && MayBreakBetween(all[i - 1].character, all[i].character)) lastBreak = i;
        width += all[i].advance;
        constexpr float rounding = 0.01f;  // a box made for the text holds it
        // The first letter of a line is always taken, even in a box narrower than it, or the loop
        // would never get on. Blanks never cause a break.
        if (style.width <= 0 || width <= style.width + rounding || i == start || IsSpace(all[i].character)) continue;
        size_t end = lastBreak > start ? lastBreak : i;  // a word wider than the box breaks where it must
        EndLine(style, runs, all.subspan(start, end - start));
        start = lastBreak = end;
        width = 0;
        // The loop's own step then leads to `end`, so letters already measured for the old line
        // are measured again for the new one.
        i = end - 1;
    }
    // The last line is ended even when empty: an empty text has one line, and "a\n" has two.
    EndLine(style, runs, all.subspan(start));
}

void TextLayout::EndLine(const TextStyle& style, std::span<const TextRun> runs, std::span<const Letter> line) {
    // Blanks may stand beyond the edge of a box.
    while (style.width > 0 && !line.empty() && IsSpace(line.back().character)) line = line.first(line.size() - 1);
    float height = style.size * style.lineSpacing, top = -height * static_cast<float>(lineCount);
    // With size 40, line spacing 1.25 and capitals 0.7 high, the first line goes from 0 to -50 and
    // its baseline is at -39. Capitals then reach from -39 to -11, with their middle at -25.
    float baseline = top - height / 2 - style.font->face->CapitalHeight() * style.size / 2;
    float width = 0;
    for (const Letter& letter : line) width += letter.advance;
    // Spacing follows each letter, but after the last one it would push centred and right-aligned
    // lines off their place.
    if (!line.empty()) width -= line.back().font->spacing * style.size;

    float x = style.align == TextAlign::Left ? 0 : style.align == TextAlign::Center ? -width / 2 : -width;
    // The rectangle begins as the point (0, 0), which each alignment has within or at the end of
    // its line, so widening it is enough.
    place.min = glm::min(place.min, Vector2(x, top - height));
    place.max = glm::max(place.max, Vector2(x + width, 0));
    for (size_t i = 0; i < line.size();) {
        // Neighbouring letters of one run are handled together, giving one box and at most one
        // underline per line.
        size_t index = line[i].run;
        const TextRun& run = runs[index];
        float from = x;
        const Font& font = *line[i].font;
        for (; i < line.size() && line[i].run == index; i++) {
            const Letter& letter = line[i];
            const AtlasGlyph& glyph = letter.font->face->Glyph(letter.glyph);
            Vector2 pen = Vector2(x, baseline) + letter.offset;
            x += letter.advance;
            // The pen has moved on already, so blanks and invisible runs still take their room.
            if (run.color.a <= 0 || glyph.place.Size() == Vector2(0)) continue;
            glyphs.push_back({.place = {pen + glyph.place.min * style.size, pen + glyph.place.max * style.size},
                              .texture = glyph.texture,
                              .page = glyph.page,
                              .growth = letter.font->growth,
                              .color = run.color,
                              .id = run.id});
        }
        boxes.push_back({.id = run.id, .line = lineCount, .place = {{from, top - height}, {x, top}}});
        if (!run.underlined || run.color.a <= 0) continue;
        constexpr float depth = 0.14f;  // below the letters' foot
        // The stroke's height is that of its picture, but its width is stretched over the whole
        // stretch of the run.
        const AtlasGlyph& stroke = GlyphAtlas::Stroke();
        float middle = baseline - depth * style.size;
        glyphs.push_back(
            {.place = {{from, middle + stroke.place.min.y * style.size}, {x, middle + stroke.place.max.y * style.size}},
             .texture = stroke.texture,
             .page = stroke.page,
             .growth = font.growth,
             .color = run.color,
             .id = run.id});
    }
    // Counted last, since the line's top and its boxes use the number of lines before it.
    lineCount++;
}

}  // namespace engine
