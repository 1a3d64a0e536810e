// TextLayout: runs of text, broken into lines and laid out as glyphs. Works at any time, also outside drawing.
//
//     TextLayout text({.font = font, .size = 48, .align = TextAlign::Center, .width = 400}, "Hello");
//     canvas.AddText(text, {200, 100});
//
// x is 0 at the left end, the middle or the right end of the lines, as they are aligned; y is 0 at the upper edge of
// the first line and goes down from there (y up, so all is negative). In the middle of a line stands the middle of its
// capitals: a label placed by its size looks centred.
#pragma once

#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/core/Enum.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Shapes.h"

namespace engine {

ENGINE_ENUM(TextAlign, uint8_t, Left, Center, Right)

struct TextStyle {
    std::shared_ptr<Font> font;
    float size = 38;
    float lineSpacing = 1.25f;  // height of a line, by the size
    TextAlign align = TextAlign::Left;
    float width = 0;  // lines are broken at it; 0: only at "\n"
};

struct TextRun {
    std::string_view text;  // UTF-8, read only during the call
    Color color;            // with alpha 0 it takes its room and shows nothing
    bool underlined = false;
    int id = 0;  // for the caller
};

class TextLayout {
public:
    TextLayout() = default;
    TextLayout(const TextStyle& style, std::span<const TextRun> runs) { Set(style, runs); }
    TextLayout(const TextStyle& style, std::string_view text, const Color& color = {}) { Set(style, text, color); }

    // Anew, in the memory that it has.
    void Set(const TextStyle& style, std::span<const TextRun> runs);
    void Set(const TextStyle& style, std::string_view text, const Color& color = {});

    // Width of the widest line, height of all.
    Vector2 Size() const { return place.Size(); }
    Rect Place() const { return place; }
    int LineCount() const { return lineCount; }

    // Where a run lies: a box for each line on which it has characters.
    struct Box {
        int id;
        int line;
        Rect place;
    };
    const std::vector<Box>& Boxes() const { return boxes; }

    // One picture of the glyph atlas. `place` has a margin, for outlines.
    struct Glyph {
        Rect place, texture;
        int page;
        float growth;
        Color color;
        int id;  // of its run
    };
    const std::vector<Glyph>& Glyphs() const { return glyphs; }

private:
    struct Letter;
    // Until the next call of any layout.
    static std::span<const Letter> ToLetters(const TextStyle& style, std::span<const TextRun> runs);
    void BreakLines(const TextStyle& style, std::span<const TextRun> runs, std::span<const Letter> all);
    void EndLine(const TextStyle& style, std::span<const TextRun> runs, std::span<const Letter> line);

    int lineCount = 0;
    Rect place;
    std::vector<Box> boxes;
    std::vector<Glyph> glyphs;
};

}  // namespace engine
