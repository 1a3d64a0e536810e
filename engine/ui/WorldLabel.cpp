#include "engine/ui/WorldLabel.h"

#include "engine/graphics/DrawList.h"
#include "engine/scene/Node.h"

namespace engine {

void WorldLabel::LayOut() const {
    bool same = laidText == text && laidColor == color && laidStyle.font == font && laidStyle.size == fontSize &&
                laidStyle.lineSpacing == lineSpacing && laidStyle.align == align;
    if (same) return;
    laidText = text;
    laidColor = color;
    laidStyle = {.font = font, .size = fontSize, .lineSpacing = lineSpacing, .align = align};
    RichText rich;
    rich.Read(text, color);
    glyphs.Set(laidStyle, rich.Runs());
}

Bounds WorldLabel::WorldBounds() const {
    LayOut();
    Rect place = glyphs.Place();
    Vector3 half(0, glyphs.Size().y / 2, 0);
    return Moved({Vector3(place.min, 0) + half, Vector3(place.max, 0) + half}, node->ToWorld());
}

void WorldLabel::Draw(DrawList& list) {
    picture.Clear();
    picture.place = node->ToWorld();
    picture.material = SharedMaterial();
    picture.AddText(glyphs, {0, glyphs.Size().y / 2}, {.outlineColor = outlineColor, .outlineWidth = outlineWidth});
    list.AddCanvas(picture);
}

}  // namespace engine
