/*
 * Turns the groups of an SVG drawing into PNG files. The tags are searched as plain text for ids,
 * sizes, borders and the scale, while librsvg does the painting on a cairo surface. A group that
 * tells its size is cut out of the drawing at that place; any other is drawn by itself, as large
 * as the library measures it. Both ways end in ToPicture, and a border is added to the finished
 * PNG as a text entry.
 */
#include "tools/packer/Drawings.h"

#include <cairo.h>
#include <fmt/ranges.h>
#include <librsvg/rsvg.h>
#include <zlib.h>

#include <memory>
#include <optional>
#include <regex>
#include <stdexcept>

#include "engine/graphics/Picture.h"

namespace packer {

using namespace engine;

namespace {

// Makes a deleter type out of a C function, so that a unique_ptr can own the library's objects
// without storing a function pointer.
template <auto free>
struct FreeWith {
    void operator()(auto* thing) const { free(thing); }
};
using Drawing = std::unique_ptr<RsvgHandle, FreeWith<g_object_unref>>;
using Surface = std::unique_ptr<cairo_surface_t, FreeWith<cairo_surface_destroy>>;
using Pen = std::unique_ptr<cairo_t, FreeWith<cairo_destroy>>;

// Throws when the library reports one.
class Problem {
public:
    ~Problem() { g_clear_error(&error); }
    // Lets "&problem" be passed where the C functions expect a GError**. They don't throw by
    // themselves, so Throw has to follow each such call before its result is used.
    GError** operator&() { return &error; }
    void Throw() const {
        if (error) throw std::runtime_error(error->message);
    }

private:
    GError* error = nullptr;
};

// The value of an attribute in the text of a tag, empty when there is none.
std::string Attribute(const std::string& tag, const std::string& name) {
    // The space in front of the name keeps "width" from being found in "stroke-width". A missing
    // attribute and an empty one give the same result.
    std::smatch found;
    return std::regex_search(tag, found, std::regex("\\s" + name + "=\"([^\"]*)\"")) ? found[1].str() : "";
}

Picture ToPicture(cairo_surface_t* surface) {
    // Cairo may still hold back some painting; the pixels are complete only after this.
    cairo_surface_flush(surface);
    Picture picture(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
    const unsigned char* rows = cairo_image_surface_get_data(surface);
    for (int y = 0; y < picture.height; y++) {
        // A row can be longer in memory than its pixels need, so the way to the next one is the
        // stride, not the width.
        auto* row = reinterpret_cast<const uint32_t*>(rows + static_cast<ptrdiff_t>(y) * cairo_image_surface_get_stride(surface));
        for (int x = 0; x < picture.width; x++) {
            // Cairo keeps colours multiplied by their alpha, files don't.
            uint32_t alpha = row[x] >> 24;
            // Half of alpha is added to round to the nearest value: 128 at alpha 128 gives (128 *
            // 255 + 64) / 128 = 255. Where alpha is 0 there is no colour to restore, and nothing
            // to divide by.
            auto part = [&](int shift) {
                uint32_t value = row[x] >> shift & 255;
                return static_cast<uint8_t>(alpha == 0 ? 0 : std::min((value * 255 + alpha / 2) / alpha, 255u));
            };
            // Cairo's first row is the top one, the picture's first row is the bottom one.
            picture.At(x, picture.height - 1 - y) = {part(16), part(8), part(0), static_cast<uint8_t>(alpha)};
        }
    }
    return picture;
}

std::string BigEndian(uint32_t number) {
    return {char(number >> 24), char(number >> 16), char(number >> 8), char(number)};
}

// With a text entry behind the head of the file.
std::string WithNote(const std::string& png, const std::string& name, const std::string& text) {
    // The 8 bytes of the PNG signature and the 25 of the IHDR chunk, which has to stay the first.
    constexpr size_t endOfHead = 33;
    std::string entry = "tEXt" + name + '\0' + text;
    auto checksum = static_cast<uint32_t>(crc32(0, reinterpret_cast<const Bytef*>(entry.data()), entry.size()));
    // The length counts only the data, without the 4 letters of the type, but the checksum covers
    // both. "border" with "2 4 6 8" has 6 + 1 + 7 = 14 bytes of data.
    std::string chunk = BigEndian(static_cast<uint32_t>(entry.size() - 4)) + entry + BigEndian(checksum);
    return png.substr(0, endOfHead) + chunk + png.substr(endOfHead);
}

struct Place {
    double x, y, width, height;
};

double Number(const std::string& tag, const std::string& name) {
    // A missing attribute gives 0, so a rectangle without "x" begins at the group's origin.
    return std::atof(Attribute(tag, name).c_str());
}

// Where a group lies in the drawing, told by the rectangle without a colour that it begins with. None when there is no such
// rectangle: what the group paints then is all of it.
std::optional<Place> PlaceOf(const std::string& group, std::string_view inside) {
    std::match_results<std::string_view::const_iterator> first;
    // Only a rectangle that directly follows the group's tag counts, with nothing but white space
    // between.
    if (!std::regex_search(inside.begin(), inside.end(), first, std::regex("^\\s*<rect\\b[^>]*>"))) return std::nullopt;
    const std::string rectangle = first.str();
    if (Attribute(rectangle, "fill") != "none") return std::nullopt;
    std::string transform = Attribute(group, "transform");
    double x = 0, y = 0;
    // Understands just "translate(20 10)", with a space between the numbers. Any other transform,
    // even "translate(20,10)", gives no place, and the group is then measured by what it paints.
    if (!transform.empty() && std::sscanf(transform.c_str(), "translate(%lf %lf)", &x, &y) != 2) return std::nullopt;
    return Place{x + Number(rectangle, "x"), y + Number(rectangle, "y"), Number(rectangle, "width"), Number(rectangle, "height")};
}

Surface MakeSurface(double width, double height) {
    long columns = std::lround(width), rows = std::lround(height);
    // Happens with a group that paints nothing, or a rectangle without a width or height.
    if (columns < 1 || rows < 1) throw std::runtime_error("it has no size");
    return Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, static_cast<int>(columns), static_cast<int>(rows)));
}

RsvgRectangle SizeOf(RsvgHandle* drawing) {
    RsvgRectangle size{0, 0, 0, 0};
    rsvg_handle_get_intrinsic_size_in_pixels(drawing, &size.width, &size.height);
    return size;
}

// `id` with "#".
Picture DrawPlace(RsvgHandle* drawing, const char* id, const Place& place, double scale) {
    Surface surface = MakeSurface(place.width * scale, place.height * scale);
    Pen pen(cairo_create(surface.get()));
    // The scale comes first, so that the shift is counted in units of the drawing: with a place at
    // 22 and scale 2, the point 27 lands on pixel 10. What falls outside the surface is cut off.
    cairo_scale(pen.get(), scale, scale);
    cairo_translate(pen.get(), -place.x, -place.y);
    Problem problem;
    // The viewport is the size of the whole drawing, so its units are kept and the layer stays
    // where the place was measured.
    RsvgRectangle all = SizeOf(drawing);
    rsvg_handle_render_layer(drawing, pen.get(), id, &all, &problem);
    problem.Throw();
    return ToPicture(surface.get());
}

// None: the whole drawing.
Picture Draw(RsvgHandle* drawing, const char* id, double scale) {
    Problem problem;
    RsvgRectangle ink, area;
    rsvg_handle_get_geometry_for_element(drawing, id, &ink, &area, &problem);
    problem.Throw();
    // For the whole drawing its own size counts, not the extent of what is painted, so empty edges
    // are kept.
    if (!id) area = SizeOf(drawing);
    Surface surface = MakeSurface(area.width * scale, area.height * scale);
    Pen pen(cairo_create(surface.get()));
    // Rounded like the surface, so that the drawing fills it to the last pixel. The element is
    // fitted into this area, whatever its position in the drawing.
    RsvgRectangle all{0, 0, std::round(area.width * scale), std::round(area.height * scale)};
    if (id)
        rsvg_handle_render_element(drawing, pen.get(), id, &all, &problem);
    else
        rsvg_handle_render_document(drawing, pen.get(), &all, &problem);
    problem.Throw();
    return ToPicture(surface.get());
}

// Borders are told in units of the drawing, and kept in pixels.
std::string ScaledBorder(const std::string& border, double scale) {
    float parts[4];
    // Numbers separated by commas are refused. "1 2 3 4" at scale 2 becomes "2 4 6 8".
    if (std::sscanf(border.c_str(), "%f %f %f %f", &parts[0], &parts[1], &parts[2], &parts[3]) != 4)
        throw std::runtime_error("data-border=\"" + border + "\": expected four numbers");
    for (float& part : parts) part *= static_cast<float>(scale);
    return fmt::format("{}", fmt::join(parts, " "));
}

}  // namespace

std::vector<MadeFile> CutSprites(const std::string& svg, const std::string& fileName) {
    Problem problem;
    Drawing drawing(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &problem));
    problem.Throw();

    std::smatch head;
    std::regex_search(svg, head, std::regex("<svg\\b[^>]*>"));
    std::string scaleText = Attribute(head.str(), "data-scale");
    // Without the attribute one unit is one pixel. A text that is no number gives 0, and
    // MakeSurface then throws.
    double scale = scaleText.empty() ? 1 : std::atof(scaleText.c_str());

    std::vector<MadeFile> sprites;
    const std::regex group("<g\\b[^>]*>");
    // Groups inside other groups are found as well, each with an id being a sprite of its own. The
    // iterator keeps a pointer to the expression, which therefore needs a name and has to outlive
    // the loop.
    for (std::sregex_iterator found(svg.begin(), svg.end(), group), end; found != end; ++found) {
        std::string id = Attribute(found->str(), "id"), border = Attribute(found->str(), "data-border");
        if (id.empty()) continue;
        try {
            // PlaceOf gets the text right behind the tag, as a view, so that the rest of the file
            // isn't copied for each group.
            std::optional<Place> place = PlaceOf(found->str(), std::string_view(svg).substr(found->position() + found->length()));
            const std::string name = "#" + id;
            Picture picture =
                place ? DrawPlace(drawing.get(), name.c_str(), *place, scale) : Draw(drawing.get(), name.c_str(), scale);
            std::string png = picture.ToPng();
            if (!border.empty()) png = WithNote(png, "border", ScaledBorder(border, scale));
            sprites.push_back({id + ".png", std::move(png)});
        } catch (const std::runtime_error& error) {
            // Adds the id, so that the message tells which group is meant.
            throw std::runtime_error(id + ": " + error.what());
        }
    }
    if (sprites.empty()) sprites.push_back({fileName + ".png", Draw(drawing.get(), nullptr, scale).ToPng()});
    return sprites;
}

}  // namespace packer
