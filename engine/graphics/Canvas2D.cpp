/*
 * Gathers flat things as corners, triangles and pieces; a piece is a run of triangles with one
 * material, texture and clip. The adding methods call Begin, which goes on with the last piece or
 * starts a new one, then append their triangles and raise the count of that piece. Transform and
 * opacity are worked in at once, so changing them later leaves earlier things alone. A change only
 * marks the canvas: DrawList joins the pieces and sends them when it draws the canvas next.
 */
#include "engine/graphics/Canvas2D.h"

#include <algorithm>
#include <limits>

#include "engine/graphics/CameraPass.h"

namespace engine {

Canvas2D::Canvas2D() {
    CameraPass::Canvases().push_back(this);
}

Canvas2D::~Canvas2D() {
    std::erase(CameraPass::Canvases(), this);
}

// `place`, `order`, `visible` and the camera stay as they are.
void Canvas2D::Clear() {
    transform = Matrix(1);
    opacity = 1;
    material = nullptr;
    vertices.clear();
    triangles.clear();
    pieces.clear();
    clips.clear();
    openClips.clear();
    changed = true;
}

void Canvas2D::PushClip(const Rect& area) {
    // The innermost open clip already lies within all outer ones, so one Common is enough. Closed
    // clips stay in `clips`, because pieces refer to them by index.
    Rect clip = area.Moved(transform);
    if (!openClips.empty()) clip = clip.Common(clips[static_cast<size_t>(openClips.back())]);
    openClips.push_back(static_cast<int>(clips.size()));
    clips.push_back(clip);
}

// Each call needs a PushClip that is still open.
void Canvas2D::PopClip() {
    openClips.pop_back();
}

void Canvas2D::Begin(const std::shared_ptr<Material>& usual, const std::shared_ptr<Texture>& texture) {
    const std::shared_ptr<Material>& wanted = material ? material : usual;
    int clip = openClips.empty() ? -1 : openClips.back();
    changed = true;
    if (!pieces.empty()) {
        const Piece& last = pieces.back();
        if (last.material == wanted && last.texture == texture && last.clip == clip) return;
    }
    // Starts empty at the end of `triangles`: the caller has to append its indexes there and raise
    // the count by as many.
    pieces.push_back({wanted, texture, clip, static_cast<uint32_t>(triangles.size()), 0});
}

Rect Canvas2D::AreaOf(const Piece& piece) const {
    constexpr float Far = std::numeric_limits<float>::infinity();
    // Starts inside out, so that the first corner sets both ends. A piece without triangles stays
    // that way.
    Rect area{Vector2(Far), Vector2(-Far)};
    for (uint32_t corner : std::span(triangles).subspan(piece.first, piece.count)) {
        const Vector3& place = vertices[corner].position;
        // What leaves the canvas's plane may cover anything.
        if (std::abs(place.z) > 0.01f) return {Vector2(-Far), Vector2(Far)};
        area.min = glm::min(area.min, Vector2(place)), area.max = glm::max(area.max, Vector2(place));
    }
    return area;
}

// Takes the pieces in order and looks back from the newest joined one for one of the same kind.
// The search ends at the first that is alike or overlaps, since a piece must not slip below
// something that it covers. Of A, B, A the second A joins the first if its box doesn't touch that
// of B, which makes two draws instead of three.
void Canvas2D::JoinPieces() {
    constexpr size_t MostBetween = 16;  // or large canvases would take long
    struct Joined {
        Piece all;
        Rect area;
        std::vector<uint32_t> triangles;
    };
    std::vector<Joined> joined;
    for (const Piece& piece : pieces) {
        const Rect area = AreaOf(piece);
        auto covers = [&area](const Joined& other) {
            return glm::all(glm::lessThanEqual(area.min, other.area.max)) &&
                   glm::all(glm::lessThanEqual(other.area.min, area.max));
        };
        auto end = joined.size() > MostBetween ? joined.rbegin() + MostBetween : joined.rend();
        auto found =
            std::find_if(joined.rbegin(), end, [&](const Joined& other) { return other.all.IsLike(piece) || covers(other); });
        if (found == end || !found->all.IsLike(piece)) joined.push_back({piece, area, {}}), found = joined.rbegin();
        found->area = {glm::min(found->area.min, area.min), glm::max(found->area.max, area.max)};
        const auto own = std::span(triangles).subspan(piece.first, piece.count);
        found->triangles.insert(found->triangles.end(), own.begin(), own.end());
    }
    // As many as before means that nothing was joined, so triangles and pieces are right as they
    // stand.
    if (joined.size() == pieces.size()) return;
    pieces.clear();
    triangles.clear();
    for (Joined& one : joined) {
        one.all.first = static_cast<uint32_t>(triangles.size()), one.all.count = static_cast<uint32_t>(one.triangles.size());
        pieces.push_back(std::move(one.all));
        triangles.insert(triangles.end(), one.triangles.begin(), one.triangles.end());
    }
}

Color32 Canvas2D::Faded(Color color) const {
    color.a *= opacity;
    return ToColor32(color);
}

void Canvas2D::AddQuad(const Rect& area, const Rect& part, const Rect& inside, Color32 color) {
    auto first = static_cast<uint32_t>(vertices.size());
    for (Vector2 share : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)})
        vertices.push_back({.position = transform * Vector4(glm::mix(area.min, area.max, share), 0, 1),
                            .texture = glm::mix(part.min, part.max, share),
                            .inside = glm::mix(inside.min, inside.max, share),
                            .color = color});
    for (uint32_t corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(first + corner);
    pieces.back().count += 6;
}

void Canvas2D::AddPicture(const std::shared_ptr<Texture>& texture, const Rect& area, const Color& color, const Rect& part) {
    Begin(Material::Pictures(), texture);
    AddQuad(area, part, {{0, 0}, {1, 1}}, Faded(color));
}

void Canvas2D::AddSprite(const std::shared_ptr<Sprite>& sprite, const Rect& area, const Color& color, float borderScale) {
    if (!sprite || !sprite->texture) return AddPicture(nullptr, area, color);
    Rect part = sprite->TexturePart();
    if (sprite->border == Vector4(0)) return AddPicture(sprite->texture, area, color, part);

    // Left, right and below, above: in the area, then in the texture.
    Vector2 size = area.Size(), before(sprite->border.x, sprite->border.w), after(sprite->border.z, sprite->border.y);
    // The lower limit keeps an axis without borders from dividing by 0 in the next step.
    Vector2 room = glm::max((before + after) * borderScale, 1e-6f);
    // Borders shrink where they don't fit, each axis by itself: 20 left and 20 right in an area 30
    // wide give 30 / 40 = 0.75, so both become 15 wide, and the middle column, now 0 wide, is left
    // out below.
    Vector2 scale = borderScale * glm::min(size / room, 1.0f), texel = part.Size() / sprite->PixelSize();
    const std::array<Vector2, 4> places{area.min, area.min + before * scale, area.max - after * scale, area.max};
    const std::array<Vector2, 4> parts{part.min, part.min + before * texel, part.max - after * texel, part.max};

    Begin(Material::Pictures(), sprite->texture);
    Color32 paint = Faded(color);
    for (size_t y = 0; y < 3; y++)
        for (size_t x = 0; x < 3; x++) {
            Rect cell{{places[x].x, places[y].y}, {places[x + 1].x, places[y + 1].y}};
            if (cell.Size().x <= 0 || cell.Size().y <= 0) continue;
            AddQuad(cell, {{parts[x].x, parts[y].y}, {parts[x + 1].x, parts[y + 1].y}},
                    {(cell.min - area.min) / size, (cell.max - area.min) / size}, paint);
        }
}

void Canvas2D::AddText(const TextLayout& text, Vector2 position, const TextLook& look) {
    // All outlines lie below all letters.
    auto add = [&](float growth, const Color* outline) {
        for (const TextLayout::Glyph& glyph : text.Glyphs()) {
            // A letter takes the whole color of its run and of the look, an outline only their
            // alpha: text that fades takes its outline along.
            Color color = outline ? *outline : look.color;
            color.a *= glyph.color.a;
            if (outline)
                color.a *= look.color.a;
            else
                color.r *= glyph.color.r, color.g *= glyph.color.g, color.b *= glyph.color.b;
            // Goes into both ends of `inside`, so that it is the same all over the letter.
            Vector2 edge(GlyphAtlas::EdgeFor(glyph.growth + growth), 0);
            Begin(Material::Labels(), GlyphAtlas::Page(glyph.page));
            AddQuad({glyph.place.min + position, glyph.place.max + position}, glyph.texture, {edge, edge}, Faded(color));
        }
    };
    if (look.outlineWidth > 0 && look.outlineColor.a > 0) add(look.outlineWidth, &look.outlineColor);
    add(0, nullptr);
}

void Canvas2D::Add(const std::shared_ptr<Texture>& texture, std::span<const Vertex2D> corners,
                   std::span<const uint32_t> indexes) {
    Begin(Material::Pictures(), texture);
    auto first = static_cast<uint32_t>(vertices.size());
    for (Vertex2D corner : corners) {
        corner.position = transform * Vector4(corner.position, 1);
        // Rounds to the nearest: 255 at opacity 0.5 gives 128. The opacity has to lie from 0 to 1
        // for the result to fit into a byte.
        corner.color.a = static_cast<uint8_t>(static_cast<float>(corner.color.a) * opacity + 0.5f);
        vertices.push_back(corner);
    }
    // The given indexes count from 0 within `corners`, those of the canvas from its very first
    // corner.
    for (uint32_t index : indexes) triangles.push_back(first + index);
    pieces.back().count += static_cast<uint32_t>(indexes.size());
}

}  // namespace engine
