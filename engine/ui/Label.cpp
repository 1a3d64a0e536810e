/*
 * Finds the link under a point of the window by testing the point, counted from the text's origin,
 * against the glyph boxes.
 */
#include "engine/ui/Label.h"

#include "engine/ui/Canvas.h"

namespace engine {

std::string Label::LinkAt(Vector2 point) {
    const Canvas* canvas = Canvas::Of(node);
    if (!canvas || !tags) return "";
    Vector2 place = canvas->FromScreen(point, node) - Origin();
    for (const TextLayout::Box& box : Glyphs().Boxes())
        if (box.id > 0 && box.place.Contains(place)) return rich.Link(box.id);
    return "";
}

}  // namespace engine
