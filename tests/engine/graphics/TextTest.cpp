/*
 * Checks text from layout to pixels, using real fonts of the system. Most tests lay out a string
 * with TextLayout and compare its lines, boxes or width with the width of another string in the
 * same font, so few glyph measures need to be written down. The last two draw text, on a canvas
 * and in the world, and probe the picture.
 */
#include "engine/graphics/Canvas2D.h"
#include "engine/graphics/Text3D.h"
#include "engine/platform/Application.h"
#include "tests/engine/graphics/GraphicsTest.h"

namespace engine {

namespace {

// Reads a font below the system's font directory and throws if it can't be read, so a test stops
// with a hint instead of measuring without a font.
std::shared_ptr<FontFace> Face(const std::string& file) {
    std::string bytes;
    if (!ReadFile("/usr/share/fonts/" + file, bytes)) throw std::runtime_error("missing font: run tools/setup");
    return std::make_shared<FontFace>(bytes);
}

class TextTest : public GraphicsTest {
protected:
    // The face is loaded once and shared, but each call makes a new Font. A test can therefore set
    // fallbacks or even digits without changing the font of another.
    static std::shared_ptr<Font> Latin() {
        static auto face = Face("truetype/manrope/Manrope-ExtraBold.ttf");
        auto font = std::make_shared<Font>();
        font->face = face;
        return font;
    }
    static std::shared_ptr<Font> Japanese() {
        static auto face = Face("opentype/noto/NotoSansCJK-Bold.ttc");
        auto font = std::make_shared<Font>();
        font->face = face;
        return font;
    }
    static float Width(const TextStyle& style, std::string_view text) { return TextLayout(style, text).Size().x; }
};

TEST_F(TextTest, BreaksLinesWhereItMay) {
    struct Case {
        const char *text, *widest;  // the box is as wide as this
        int lines;
    };
    // A space at a line's end takes no width, a hyphen allows a break behind it, and a word that
    // is too long is cut anywhere. Japanese breaks between characters, but "。" and "ー" may not
    // begin a line unless nothing else fits.
    const Case cases[] = {
        {"one two three", "one two three", 1},
        {"one two three", "one two", 2},
        {"one two three ", "one two three", 1},
        {"one two  three", "one two", 2},
        {"one\ntwo\n\nthree", "one two three", 4},
        {"know-well", "know-", 2},
        {"unbreakable", "unbre", 3},
        {"", "x", 1},
        {"走りましょう。風", "走りましょう。", 2},
        {"走りましょう。風", "走りましょう", 2},  // "う。" goes to the next line
        {"ラーメンだ", "ラー", 3},
        {"ラーメンだ", "ラ", 5},  // no other way
    };
    auto font = Latin();
    font->fallbacks = {Japanese()};
    for (const Case& test : cases) {
        float width = Width({.font = font}, test.widest);
        TextLayout text({.font = font, .width = width}, test.text);
        EXPECT_EQ(text.LineCount(), test.lines) << test.text << " as wide as " << test.widest;
        EXPECT_LE(text.Size().x, width + 0.01f);
        // The style names no size or spacing, so the defaults give 38 * 1.25 = 47.5 for a line.
        // The empty text still counts as one line, and a blank line counts too.
        EXPECT_FLOAT_EQ(text.Size().y, test.lines * 38 * 1.25f);
    }
}

TEST_F(TextTest, AlignsLines) {
    for (TextAlign align : {TextAlign::Left, TextAlign::Center, TextAlign::Right}) {
        TextLayout text({.font = Latin(), .align = align}, "i\nwide");
        float from = text.Boxes()[0].place.min.x, to = text.Boxes()[0].place.max.x;
        // Lines are aligned to x = 0, not to a box: the left edge lies there, or the right one, or
        // the two edges are opposite and add up to 0. The first line is the narrow one, so it has
        // to be shifted by its own width.
        EXPECT_FLOAT_EQ(align == TextAlign::Left ? from : align == TextAlign::Center ? from + to : to, 0);
        EXPECT_FLOAT_EQ(text.Place().max.y, 0);
    }
}

TEST_F(TextTest, TellsWhereRunsLie) {
    const TextRun runs[] = {{.text = "read our "}, {.text = "long terms", .underlined = true, .id = 7}, {.text = " now"}};
    // There is room up to "long", so "terms" wraps and run 7 is split over two lines.
    TextStyle style{.font = Latin(), .width = Width({.font = Latin()}, "read our long")};
    TextLayout text(style, runs);
    std::vector<TextLayout::Box> links;
    for (const TextLayout::Box& box : text.Boxes())
        if (box.id == 7) links.push_back(box);
    ASSERT_EQ(links.size(), 2) << "a box for each line";
    // Where "l" begins is found by taking its width from that of the text ending in it, which
    // keeps any kerning before it. Measuring "read our " would leave that out.
    EXPECT_NEAR(links[0].place.min.x, Width({.font = Latin()}, "read our l") - Width({.font = Latin()}, "l"), 1);
    EXPECT_EQ(links[1].place.min.x, 0);
    EXPECT_FLOAT_EQ(links[1].place.max.y, -38 * 1.25f);
}

TEST_F(TextTest, InvisibleRunsTakeTheirRoom) {
    const TextRun runs[] = {{.text = "000", .color = {0, 0, 0, 0}}, {.text = "42"}};
    TextLayout text({.font = Latin()}, runs);
    // The transparent zeros yield no glyphs, yet the width is that of all five digits.
    EXPECT_EQ(text.Glyphs().size(), 2);
    EXPECT_NEAR(text.Size().x, Width({.font = Latin()}, "00042"), 1);
}

TEST_F(TextTest, DigitsOfCountersAreOfOneWidth) {
    auto font = Latin();
    EXPECT_NE(Width({.font = font}, "111"), Width({.font = font}, "888"));
    // The font has been measured already, so the switch must also reach widths it has worked out
    // before.
    font->evenDigits = true;
    EXPECT_EQ(Width({.font = font}, "111"), Width({.font = font}, "888"));
}

TEST_F(TextTest, FontsKnowTheirCharacters) {
    auto font = Latin();
    EXPECT_TRUE(font->HasGlyph(U'é'));
    EXPECT_FALSE(font->HasGlyph(U'風'));
    font->fallbacks = {Japanese()};
    EXPECT_TRUE(font->HasGlyph(U'風'));
    // Passing false asks the font's own face and leaves out the fallbacks.
    EXPECT_FALSE(font->HasGlyph(U'風', false));
    EXPECT_THROW(FontFace("no font"), std::runtime_error);
    // Asking a face for its font twice must give the same one, not a new one each time.
    EXPECT_EQ(AssetAs<Font>(font->face), AssetAs<Font>(font->face));
}

TEST_F(TextTest, IsDrawnSharpWithItsOutline) {
    Canvas2D canvas;
    canvas.AddText(TextLayout({.font = Latin(), .size = 250, .align = TextAlign::Center}, "I", ToColor(Red)), {100.5f, 260},
                   {.outlineColor = ToColor(Green), .outlineWidth = 0.08f});
    Picture picture = Look();
    std::string row;
    for (int x = 0; x < Size; x++) {
        Color32 pixel = picture.At(x, 100);
        char seen = pixel == Black ? ' ' : pixel == Green ? 'g' : pixel == Red ? 'r' : '/';
        // Equal neighbours are written once, so the row shrinks to its order of colours:
        // background, outline, fill, outline, background, with blended pixels as "/" at each
        // border.
        if (row.empty() || row.back() != seen) row += seen;
    }
    EXPECT_EQ(row, " /g/r/g/ ");
    EXPECT_EQ(picture.At(100, 100), Red);

    canvas.Clear();
    canvas.AddText(TextLayout({.font = Latin(), .size = 250, .align = TextAlign::Center}, "I"), {100.5f, 260},
                   {.color = {1, 1, 1, 0}, .outlineColor = ToColor(Green), .outlineWidth = 0.08f});
    EXPECT_THAT(Look().pixels, testing::Each(Black)) << "an outline fades with its text";
}

TEST_F(TextTest, StandsInTheWorldAroundItsNode) {
    MakeCamera();
    auto* text = Node::Make("Text")->Add<Text3D>();
    text->font = Latin();
    text->text = "I";
    text->fontSize = 1;
    text->node->SetPosition({0.5f, 0, 0});
    Picture picture = Look();
    EXPECT_EQ(At(picture, 0.5f, 0.3f), White);
    // Probes above and below the node show that the letter is centred on it in height, not hung
    // from it.
    EXPECT_EQ(At(picture, 0.5f, -0.3f), White);
    EXPECT_EQ(At(picture, 0, 0), Black);
    // The text has been drawn before, so this also checks that a change replaces the old glyphs.
    text->text = "";
    EXPECT_EQ(At(Look(), 0.5f, 0), Black);
}

}  // namespace

}  // namespace engine
