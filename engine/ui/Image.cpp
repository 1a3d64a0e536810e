/*
 * Draws a sprite or a plain colour, whole or in part. Draw passes a full image straight to the
 * canvas, cuts straight fills with a clip and leaves round ones to DrawSector, which builds a fan
 * of triangles. The sprite's borders count in the first two ways alone.
 */
#include "engine/ui/Image.h"

#include <array>

namespace engine {

void Image::SetNativeSize() {
    auto* rectangle = Get<Rectangle>();
    if (!sprite || !rectangle) return;
    rectangle->SetWidth(sprite->PixelSize().x);
    rectangle->SetHeight(sprite->PixelSize().y);
}

void Image::Draw(Canvas2D& canvas, const Rectangle& rectangle) {
    Rect area = rectangle.Area();
    if (fillAmount >= 1) return canvas.AddSprite(sprite, area, color, borderScale);
    // Asked this way round, a fillAmount that is not a number draws nothing either.
    if (!(fillAmount > 0)) return;
    if (fill == ImageFill::Radial || fill == ImageFill::Rainbow) return DrawSector(canvas, area);

    // The whole sprite, seen in part: its borders stay where they are.
    Rect seen = area;
    int axis = fill == ImageFill::Horizontal ? 0 : 1;
    seen.max[axis] = seen.min[axis] + area.Size()[axis] * fillAmount;
    canvas.PushClip(seen);
    canvas.AddSprite(sprite, area, color, borderScale);
    canvas.PopClip();
}

void Image::DrawSector(Canvas2D& canvas, const Rect& area) const {
    // Around the middle from the top to the left and round, or around the middle of the lower edge from the left over the top.
    const bool isRound = fill == ImageFill::Radial;
    const Vector2 middle{0.5f, isRound ? 0.5f : 0}, reach{0.5f, isRound ? 0.5f : 1};
    const float start = glm::radians(isRound ? 90.0f : 180.0f), turn = glm::radians(isRound ? 360.0f : -180.0f);
    // Dividing by the larger part of the direction pushes the point from a circle out to the edge
    // of the square. For Radial a share of 0.125 is 135 degrees, which becomes (-1, 1) and ends at
    // (0, 1), the upper left corner.
    auto edge = [&](float share) {
        const float angle = start + turn * share;
        const Vector2 way{std::cos(angle), std::sin(angle)};
        return middle + way * reach / std::max(std::abs(way.x), std::abs(way.y));
    };

    Rect part = sprite ? sprite->TexturePart() : Rect{{0, 0}, {1, 1}};
    std::array<Vertex2D, 8> vertices;
    size_t count = 0;
    auto add = [&](Vector2 inside) {
        vertices[count++] = {Vector3(area.min + inside * area.Size(), 0), part.min + inside * part.Size(), inside,
                             ToColor32(color)};
    };
    add(middle);
    add(edge(0));
    const float firstCorner = isRound ? 0.125f : 0.25f;
    // The fan needs a vertex at each corner that it passes, or it would cut the corner off. Radial
    // at 0.5 passes 0.125 and 0.375; with all four corners there are 7 vertices and 15 indices.
    for (float corner = firstCorner; corner < fillAmount; corner += 2 * firstCorner) add(edge(corner));
    add(edge(fillAmount));

    std::array<uint32_t, 18> triangles;
    size_t corners = 0;
    for (uint32_t i = 2; i < count; i++)
        for (uint32_t corner : {0u, i - 1, i}) triangles[corners++] = corner;
    canvas.Add(sprite ? sprite->texture : nullptr, {vertices.data(), count}, {triangles.data(), corners});
}

}  // namespace engine
