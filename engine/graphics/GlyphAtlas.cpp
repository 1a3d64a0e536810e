/*
 * Turns glyph outlines into pictures of distances to the edge and packs them into large textures.
 * An outline comes from HarfBuzz as straight lines in texels; Draw measures how near each texel
 * lies to them, tells inside from outside by how the lines wind around it, and writes the result
 * into a page. Pages gather texels in main memory and send changed rows to the graphics card when
 * their texture's name is asked for. Pages and working memory are shared without a lock, so only
 * one thread at a time may add glyphs.
 */
#include "engine/graphics/GlyphAtlas.h"

#include <epoxy/gl.h>
#include <hb.h>

#include <limits>

#include "engine/graphics/PendingDrawings.h"

namespace engine {

namespace {

// Margin / TexelsPerSize must stay equal to GlyphAtlas::Reach, 10 / 64, by which EdgeFor turns a
// growth into a texture value.
constexpr int PageSize = 2048, TexelsPerSize = 64;
constexpr int Margin = 10;  // texels: GlyphAtlas::Reach

class GlyphPage final : public Texture {
public:
    GlyphPage() : Texture(PageSize, PageSize), texels(static_cast<size_t>(PageSize) * PageSize) {}

    // False when there is no more room for a picture of this size.
    bool Reserve(glm::ivec2 size, glm::ivec2& place) {
        // Pictures stand side by side, and a new row starts below the tallest of the last. At x =
        // 2000 a picture 60 wide would end at 2060, beyond 2048, so it goes to x = 0.
        if (next.x + size.x > PageSize) next = {0, next.y + rowHeight}, rowHeight = 0;
        if (next.y + size.y > PageSize) return false;
        place = next;
        next.x += size.x;
        rowHeight = std::max(rowHeight, size.y);
        changedFrom = std::min(changedFrom, place.y);
        changedTo = std::max(changedTo, place.y + size.y);
        return true;
    }

    uint16_t* Row(int y) { return texels.data() + static_cast<size_t>(y) * PageSize; }

    uint32_t OpenGlName() override {
        if (changedFrom >= changedTo) return gpu.Name();
        bool isNew = !gpu.Name();
        glBindTexture(GL_TEXTURE_2D, gpu.Make());
        if (isNew) {
            glTexImage2D(GL_TEXTURE_2D, 0, GL_R16, PageSize, PageSize, 0, GL_RED, GL_UNSIGNED_SHORT, nullptr);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        } else {
            PendingDrawings::Add();
        }
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changedFrom, PageSize, changedTo - changedFrom, GL_RED, GL_UNSIGNED_SHORT,
                        Row(changedFrom));
        // An empty range, turned around so that the next min and max take over the next picture's
        // rows as they are.
        changedFrom = PageSize, changedTo = 0;
        return gpu.Name();
    }

private:
    std::vector<uint16_t> texels;  // of 16 bits, so that large letters have smooth edges
    glm::ivec2 next{0};
    int rowHeight = 0;
    int changedFrom = PageSize, changedTo = 0;  // rows
};

std::vector<std::shared_ptr<Texture>>& Pages() {
    static auto* pages = new std::vector<std::shared_ptr<Texture>>;  // never freed: fonts may end after all statics
    return *pages;
}

// A glyph's outline as straight lines, in texels.
struct Outline {
    struct Line {
        Vector2 from, to;
    };
    std::vector<Line> lines;
    float scale = 1;
    Vector2 pen{0};

    void LineTo(Vector2 to) {
        // A line without length would make MeasureDistances divide by zero.
        if (to != pen) lines.push_back({pen, to});
        pen = to;
    }
    void CurveTo(Vector2 a, Vector2 b, Vector2 to) {
        Vector2 from = pen;
        float length = glm::distance(from, a) + glm::distance(a, b) + glm::distance(b, to);  // at most
        // About one line per texel: a length of 6.4 gives 6 lines, 40 gives 10.
        int steps = std::clamp(static_cast<int>(length), 3, 10);
        for (int i = 1; i <= steps; i++) {
            float t = static_cast<float>(i) / static_cast<float>(steps), s = 1 - t;
            LineTo(from * (s * s * s) + a * (3 * s * s * t) + b * (3 * s * t * t) + to * (t * t * t));
        }
    }
};

Vector2 ToPoint(void* outline, float x, float y) {
    return Vector2(x, y) * static_cast<Outline*>(outline)->scale;
}

void ReadOutline(hb_font_t* font, uint32_t glyph, Outline& outline) {
    static hb_draw_funcs_t* const draw = [] {
        hb_draw_funcs_t* made = hb_draw_funcs_create();
        hb_draw_funcs_set_move_to_func(
            made,
            [](hb_draw_funcs_t*, void* outline, hb_draw_state_t*, float x, float y, void*) {
                static_cast<Outline*>(outline)->pen = ToPoint(outline, x, y);
            },
            nullptr, nullptr);
        hb_draw_funcs_set_line_to_func(
            made,
            [](hb_draw_funcs_t*, void* outline, hb_draw_state_t*, float x, float y, void*) {
                static_cast<Outline*>(outline)->LineTo(ToPoint(outline, x, y));
            },
            nullptr, nullptr);
        // HarfBuzz hands quadratic curves to this one too, as cubic ones, since no function is set
        // for them.
        hb_draw_funcs_set_cubic_to_func(
            made,
            [](hb_draw_funcs_t*, void* outline, hb_draw_state_t*, float ax, float ay, float bx, float by, float x, float y,
               void*) {
                static_cast<Outline*>(outline)->CurveTo(ToPoint(outline, ax, ay), ToPoint(outline, bx, by),
                                                        ToPoint(outline, x, y));
            },
            nullptr, nullptr);
        return made;
    }();
#if HB_VERSION_ATLEAST(7, 0, 0)
    hb_font_draw_glyph(font, glyph, draw, &outline);
#else
    hb_font_get_glyph_shape(font, glyph, draw, &outline);
#endif
}

// Squares of the distances to the nearest line, as far as they matter.
void MeasureDistances(const Outline& outline, glm::ivec2 size, std::vector<float>& squares) {
    // Beyond Margin all distances count the same, so 100 stands for anything farther, and a line
    // need only touch the texels within 10 of it.
    squares.assign(static_cast<size_t>(size.x) * size.y, Margin * Margin);
    for (const Outline::Line& line : outline.lines) {
        glm::ivec2 from = glm::floor(glm::min(line.from, line.to) - static_cast<float>(Margin)),
                   to = glm::ceil(glm::max(line.from, line.to) + static_cast<float>(Margin));
        from = glm::max(from, glm::ivec2(0)), to = glm::min(to, size);
        // The dot product with `shares` tells how far along the line the nearest point lies: for a
        // way of (4, 0) and dx = 3 it is 0.75. Clamped to 0 and 1, it picks an end for texels
        // beyond the line.
        Vector2 way = line.to - line.from, shares = way / glm::dot(way, way);
        for (int y = from.y; y < to.y; y++) {
            float* row = &squares[static_cast<size_t>(y) * size.x];
            float dy = y + 0.5f - line.from.y;
            for (int x = from.x; x < to.x; x++) {
                float dx = x + 0.5f - line.from.x;
                float share = std::min(std::max(dx * shares.x + dy * shares.y, 0.0f), 1.0f);
                float offX = dx - way.x * share, offY = dy - way.y * share;
                row[x] = std::min(row[x], offX * offX + offY * offY);
            }
        }
    }
}

// Where a row crosses the outline, and which way the line goes there.
struct Crossing {
    float x;
    int turn;
};
void FindCrossings(const Outline& outline, float y, std::vector<Crossing>& crossings) {
    crossings.clear();
    for (const auto& [from, to] : outline.lines) {
        // A corner right on the row must not count twice: at y = 2.5, a line from 1 to 2.5 is
        // skipped and the next, from 2.5 to 4, counts. Level lines are skipped too, which keeps
        // the division below from zero.
        if ((from.y <= y) == (to.y <= y)) continue;
        crossings.push_back({from.x + (to.x - from.x) * (y - from.y) / (to.y - from.y), to.y > from.y ? 1 : -1});
    }
    std::ranges::sort(crossings, {}, &Crossing::x);
}

GlyphPage& PageWithRoom(glm::ivec2 size, glm::ivec2& place, int& page) {
    auto& pages = Pages();
    // Only the last page is asked; room left in earlier ones stays unused. A new page has room at
    // once, as Draw limits the size to a page's.
    if (pages.empty() || !static_cast<GlyphPage&>(*pages.back()).Reserve(size, place)) {
        pages.push_back(std::make_shared<GlyphPage>());
        static_cast<GlyphPage&>(*pages.back()).Reserve(size, place);
    }
    page = static_cast<int>(pages.size()) - 1;
    return static_cast<GlyphPage&>(*pages.back());
}

AtlasGlyph Draw(Outline& outline) {
    if (outline.lines.empty()) return {};
    Vector2 lowest(std::numeric_limits<float>::max()), highest = -lowest;
    // The starts are enough, as contours are closed and a line's end is the start of another.
    for (const auto& [from, to] : outline.lines) lowest = glm::min(lowest, from), highest = glm::max(highest, from);
    Vector2 corner = glm::floor(lowest) - static_cast<float>(Margin);
    glm::ivec2 size = glm::min(glm::ceil(highest) + static_cast<float>(Margin) - corner, Vector2(PageSize));
    for (auto& [from, to] : outline.lines) from -= corner, to -= corner;

    static std::vector<float> squares;
    static std::vector<Crossing> crossings;
    MeasureDistances(outline, size, squares);
    AtlasGlyph glyph;
    glm::ivec2 place;
    GlyphPage& page = PageWithRoom(size, place, glyph.page);
    for (int y = 0; y < size.y; y++) {
        FindCrossings(outline, y + 0.5f, crossings);
        uint16_t* row = page.Row(place.y + y) + place.x;
        size_t passed = 0;
        // A texel is inside when the crossings to its left don't cancel out, so overlapping
        // contours of the same direction stay solid.
        int turns = 0;
        for (int x = 0; x < size.x; x++) {
            while (passed < crossings.size() && crossings[passed].x <= x + 0.5f) turns += crossings[passed++].turn;
            float distance = std::sqrt(squares[static_cast<size_t>(y) * size.x + x]) / Margin;
            // The edge becomes half of the range, Margin texels inside 65535 and as far outside 0.
            // Five texels outside: (1 - 0.5) * 32767.5 rounds to 16384, a quarter, which is
            // EdgeFor(5 / 64).
            row[x] = static_cast<uint16_t>(std::lround((turns ? 1 + distance : 1 - distance) * 32767.5f));
        }
    }
    glyph.place = {corner / static_cast<float>(TexelsPerSize), (corner + Vector2(size)) / static_cast<float>(TexelsPerSize)};
    glyph.texture = {Vector2(place) / static_cast<float>(PageSize), Vector2(place + size) / static_cast<float>(PageSize)};
    return glyph;
}

}  // namespace

AtlasGlyph GlyphAtlas::Add(hb_font_t* font, uint32_t glyph, float unitsPerSize) {
    static Outline outline;
    outline.lines.clear();
    // With 1000 units to the size the scale is 0.064, and a letter of 700 units is 44.8 texels
    // high.
    outline.scale = TexelsPerSize / unitsPerSize;
    ReadOutline(font, glyph, outline);
    return Draw(outline);
}

const AtlasGlyph& GlyphAtlas::Stroke() {
    static const AtlasGlyph stroke = [] {
        // The ends lie 30 texels from the middle, more than Margin, so the column there knows only
        // the upper and lower edge.
        constexpr float half = StrokeHeight * TexelsPerSize / 2, wide = 3 * Margin;
        Outline bar;
        bar.pen = {-wide, -half};
        for (Vector2 corner : {Vector2(-wide, half), Vector2(wide, half), Vector2(wide, -half), Vector2(-wide, -half)})
            bar.LineTo(corner);
        AtlasGlyph made = Draw(bar);
        made.texture.min.x = made.texture.max.x = made.texture.Center().x;  // its ends stay out of it
        return made;
    }();
    return stroke;
}

// Throws std::out_of_range for an unknown page. The reference holds until a glyph opens a new
// page, so keep a copy of the pointer instead.
const std::shared_ptr<Texture>& GlyphAtlas::Page(int page) {
    return Pages().at(static_cast<size_t>(page));
}

}  // namespace engine
