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
    if (!(fillAmount > 0)) return;
    if (fill == ImageFill::Radial) return DrawSector(canvas, area);

    // The whole sprite, seen in part: its borders stay where they are.
    Rect seen = area;
    int axis = fill == ImageFill::Horizontal ? 0 : 1;
    seen.max[axis] = seen.min[axis] + area.Size()[axis] * fillAmount;
    canvas.PushClip(seen);
    canvas.AddSprite(sprite, area, color, borderScale);
    canvas.PopClip();
}

void Image::DrawSector(Canvas2D& canvas, const Rect& area) const {
    // Around the middle: the top, then the corners to the left and round, then the point where the filled part ends.
    constexpr std::array<Vector2, 6> rim{{{0.5f, 1}, {0, 1}, {0, 0}, {1, 0}, {1, 1}, {0.5f, 1}}};
    constexpr std::array<float, 6> shares{0, 0.125f, 0.375f, 0.625f, 0.875f, 1};
    float angle = fillAmount * 2 * glm::pi<float>();
    Vector2 way{-std::sin(angle), std::cos(angle)};
    Vector2 end = Vector2(0.5f) + way * (0.5f / std::max(std::abs(way.x), std::abs(way.y)));

    Rect part = sprite ? sprite->TexturePart() : Rect{{0, 0}, {1, 1}};
    std::array<Vertex2D, 8> vertices;
    size_t count = 0;
    auto add = [&](Vector2 inside) {
        vertices[count++] = {Vector3(area.min + inside * area.Size(), 0), part.min + inside * part.Size(), inside,
                             ToColor32(color)};
    };
    add({0.5f, 0.5f});
    for (size_t i = 0; i < rim.size() && shares[i] < fillAmount; i++) add(rim[i]);
    add(end);

    std::array<uint32_t, 18> triangles;
    size_t corners = 0;
    for (uint32_t i = 2; i < count; i++)
        for (uint32_t corner : {0u, i - 1, i}) triangles[corners++] = corner;
    canvas.Add(sprite ? sprite->texture : nullptr, {vertices.data(), count}, {triangles.data(), corners});
}

}  // namespace engine
