// TextGraphic: what all texts on a canvas have in common. Label reads tags, PlainText doesn't.
//
// A text is broken at the width of its rectangle and may run over its height. All fields may be changed at any time.
#pragma once

#include <string>

#include "engine/core/Enum.h"
#include "engine/graphics/TextLayout.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RichText.h"

namespace engine {

// Where a text stands in its rectangle.
ENGINE_ENUM(TextPlace, int32_t, UpperLeft = 257, Upper = 258, UpperRight = 260, LowerLeft = 1025, Lower = 1026, LowerRight = 1028,
            MiddleLeft = 4097, Middle = 4098, MiddleRight = 4100)

class TextGraphic : public Graphic, public Measured {
public:
    std::string text;
    std::shared_ptr<Font> font;
    float fontSize = 38;
    float lineSpacing = 1.25f;  // height of a line, by the size
    TextPlace alignment = TextPlace::Middle;
    Color outlineColor{0, 0, 0, 0};
    float outlineWidth = 0;  // share of the size, up to 0.1
    float smallest = 1;      // share of the size to which a text that is too wide shrinks before it is broken
    // For names that come from elsewhere: all stands in one line, tags are text, and what is too wide is cut instead.
    bool endsInDots = false;
    FIELDS_OF(Graphic, text, font, fontSize, lineSpacing, alignment, outlineColor, outlineWidth, smallest, endsInDots)

    // As it is shown, in the node's own space when it is moved by Origin().
    const TextLayout& Glyphs();
    Vector2 Origin();

    void Draw(Canvas2D& canvas, const Rectangle& rectangle) override;
    Rect Reach(const Rectangle& rectangle) override;
    float PreferredSize(int axis) override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    virtual bool ReadsTags() const { return false; }

    RichText rich;  // as it was read last

private:
    friend class Layout;
    static void FindChanged();  // and tell their layouts

    // What the glyphs follow from.
    struct Source {
        std::string text;
        std::shared_ptr<Font> font;
        float fontSize = 0, lineSpacing = 0, width = 0, smallest = 0;
        TextPlace alignment{};
        Color color;
        bool endsInDots = false, readsTags = false;
    };
    bool IsUpToDate() const;
    void LayOut();

    Source source;
    TextLayout glyphs;
    float naturalWidth = 0;  // without a break
};

}  // namespace engine
