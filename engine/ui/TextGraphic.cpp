/*
 * Lays out a text to fit its rectangle, and draws it. LayOut keeps in `source` a copy of what it
 * worked from, and IsUpToDate compares the fields with it, so fields may be set without telling
 * anyone. FindChanged renews the enabled texts and reports them to Layout; Glyphs renews on demand
 * for drawing and measuring.
 */
#include "engine/ui/TextGraphic.h"

#include "engine/core/Text.h"

namespace engine {

namespace {

// Plain pointers: OnDisable must have run before a text ends. Nothing may enable or disable a text
// while FindChanged goes through them.
std::vector<TextGraphic*> enabledOnes;

TextAlign AlignOf(TextPlace place) {
    // The lowest three bits tell the side; Origin reads the height from the others.
    int side = static_cast<int>(place) & 7;
    return side == 1 ? TextAlign::Left : side == 2 ? TextAlign::Center : TextAlign::Right;
}

// The longest start of the text that fits with dots behind it.
std::string CutToFit(const TextStyle& style, const std::string& text, float width) {
    std::u32string characters = ToCodePoints(text);
    size_t fits = 0, tooMany = characters.size();
    std::string cut;
    TextLayout measured;
    // Halves the range between a count that fits and one that is too many; the caller has found
    // the whole text too wide. If 6 of 10 characters fit, it tries 5, 7 and 6. Counting code
    // points keeps a character's bytes together.
    while (fits + 1 < tooMany) {
        size_t count = (fits + tooMany) / 2;
        std::string shorter = FromCodePoints(std::u32string_view(characters).substr(0, count)) + "…";
        measured.Set(style, shorter);
        if (measured.Size().x > width) {
            tooMany = count;
        } else {
            fits = count;
            cut = std::move(shorter);
        }
    }
    return cut.empty() ? "…" : cut;
}

}  // namespace

void TextGraphic::OnEnable() {
    enabledOnes.push_back(this);
}

void TextGraphic::OnDisable() {
    std::erase(enabledOnes, this);
}

void TextGraphic::FindChanged() {
    for (TextGraphic* text : enabledOnes) {
        if (text->IsUpToDate()) continue;
        text->LayOut();
        Layout::Changed(text->node);
    }
}

bool TextGraphic::IsUpToDate() const {
    const Source& s = source;
    auto* rectangle = Get<Rectangle>();
    // LayOut needs a rectangle, so a text without one must never seem outdated.
    if (!rectangle) return true;
    // A text in one line has no need of its width.
    float width = rectangle->Width();
    // A text 80 wide is not laid out again when its room goes from 100 to 90, but is at 70.
    bool fitsAsBefore = width == s.width || (naturalWidth <= width && naturalWidth <= s.width);
    return fitsAsBefore && text == s.text && font == s.font && fontSize == s.fontSize && lineSpacing == s.lineSpacing &&
           alignment == s.alignment && smallest == s.smallest && endsInDots == s.endsInDots && ReadsTags() == s.readsTags &&
           color.r == s.color.r && color.g == s.color.g && color.b == s.color.b;
}

void TextGraphic::LayOut() {
    source = {text, font, fontSize, lineSpacing, Get<Rectangle>()->Width(), smallest, alignment, color, endsInDots, ReadsTags()};
    // Opacity is added when it is drawn, so that fading costs nothing here.
    Color opaque{color.r, color.g, color.b, 1};
    TextStyle style{.font = font, .size = fontSize, .lineSpacing = lineSpacing, .align = AlignOf(alignment)};
    std::string plain = source.readsTags ? "" : text;
    if (endsInDots) std::ranges::replace(plain, '\n', ' ');
    auto set = [&] {
        if (source.readsTags)
            glyphs.Set(style, rich.Runs());
        else
            glyphs.Set(style, plain, opaque);
    };
    // Read from the copy, not from `text`: the runs point into it, and it stays unchanged until
    // the next LayOut.
    if (source.readsTags) rich.Read(source.text, opaque);
    set();
    // Measured at full size and without a limit, so that the preferred width does not depend on
    // the present one.
    naturalWidth = glyphs.Size().x;
    if (naturalWidth <= source.width) return;

    if (endsInDots) return glyphs.Set(style, CutToFit(style, plain, source.width), opaque);
    // With room for 80 and `smallest` 0.5, a text 100 wide shrinks to 0.8. One of 400 stops at 0.5
    // and, still too wide, is laid out within the width.
    if (smallest < 1) style.size *= std::max(source.width / naturalWidth, smallest);
    // Rounding may leave a text a little wider than the room that it was shrunk to.
    if (smallest >= 1 || source.width < naturalWidth * smallest) style.width = source.width;
    set();
}

const TextLayout& TextGraphic::Glyphs() {
    if (!IsUpToDate()) LayOut();
    return glyphs;
}

Vector2 TextGraphic::Origin() {
    Rect area = Get<Rectangle>()->Area();
    float height = Glyphs().Size().y;
    TextAlign align = AlignOf(alignment);
    float x = align == TextAlign::Left ? area.min.x : align == TextAlign::Center ? area.Center().x : area.max.x;
    // The result is the text's upper edge, so its height is added at the bottom: 20 high in an
    // area from -50 to 50, it begins at -30.
    switch (static_cast<int>(alignment) & ~7) {
        case static_cast<int>(TextPlace::Upper) & ~7:
            return {x, area.max.y};
        case static_cast<int>(TextPlace::Lower) & ~7:
            return {x, area.min.y + height};
        default:
            return {x, area.Center().y + height / 2};
    }
}

void TextGraphic::Draw(Canvas2D& canvas, const Rectangle&) {
    if (color.a <= 0) return;
    // The glyphs have their colours already; only the opacity is still to be applied.
    canvas.AddText(Glyphs(), Origin(), {{1, 1, 1, color.a}, outlineColor, outlineWidth});
}

Rect TextGraphic::Reach(const Rectangle&) {
    Rect place = Glyphs().Place();
    // The outline's width is a share of the font size: 0.1 at size 30 reaches 3 units further on
    // each side.
    Vector2 origin = Origin(), outline(outlineWidth * fontSize);
    return {place.min + origin - outline, place.max + origin + outline};
}

float TextGraphic::PreferredSize(int axis) {
    const TextLayout& laid = Glyphs();
    // Rounded up, so that a rectangle given this width is not a fraction too narrow. The height is
    // that at the present width, so the width must be settled first.
    return std::ceil(axis == 0 ? naturalWidth : laid.Size().y);
}

}  // namespace engine
