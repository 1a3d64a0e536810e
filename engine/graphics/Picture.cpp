/*
 * Converts between PNG data and pixels in memory through libpng's simplified interface, with four
 * 8-bit channels a pixel. Rows are kept bottom first, so reading and writing both pass a negative
 * stride. Text notes are gathered by a separate walk over the chunks, after libpng has read the
 * picture.
 */
#include "engine/graphics/Picture.h"

#include <png.h>
#include <sys/mman.h>

#include <stdexcept>

namespace engine {

namespace {

// The highest byte comes first: 0, 0, 1, 2 gives 258. The cast stops a negative char from filling
// the upper bits; at() throws past the end.
uint32_t NumberAt(std::string_view bytes, size_t place) {
    uint32_t number = 0;
    for (size_t i = 0; i < 4; i++) number = number << 8 | static_cast<uint8_t>(bytes.at(place + i));
    return number;
}

// Chunks follow a head of 8 bytes; each is its length, its kind, its content and a checksum.
void ReadNotes(std::string_view bytes, Picture::Notes& notes) {
    for (size_t place = 8; place + 12 <= bytes.size();) {
        size_t length = NumberAt(bytes, place);
        // The loop condition guarantees the 12 bytes of length, kind and checksum, so the
        // subtraction can't wrap round. A length that runs past the end stops the walk and keeps
        // the notes found so far.
        if (length > bytes.size() - place - 12) return;
        if (bytes.substr(place + 4, 4) == "tEXt") {
            std::string_view text = bytes.substr(place + 8, length);
            size_t end = text.find('\0');
            if (end != text.npos) notes[std::string(text.substr(0, end))] = text.substr(end + 1);
        }
        place += length + 12;
    }
}

// Large pictures lie in new memory, which the system hands out page by page as it is touched. It is faster with all at once.
// Where the system can't do that, nothing is lost.
void FetchMemory(void* begin, size_t size) {
    constexpr uintptr_t page = 4096, worthwhile = 16 * page;
    // Rounded inwards to whole pages, so memory of neighbours isn't touched.
    const uintptr_t first = (reinterpret_cast<uintptr_t>(begin) + page - 1) / page * page,
                    end = (reinterpret_cast<uintptr_t>(begin) + size) / page * page;
    if (size >= worthwhile) madvise(reinterpret_cast<void*>(first), end - first, MADV_POPULATE_WRITE);
}

// Frees what libpng holds for the image; callers need no cleanup of their own.
[[noreturn]] void Fail(png_image& image) {
    std::string reason = image.message;
    png_image_free(&image);
    throw std::runtime_error(reason);
}

}  // namespace

Picture::Picture(int width, int height, Color32 color) : width(width), height(height) {
    const size_t count = static_cast<size_t>(width) * height;
    // reserve leaves the memory unwritten, so the pages can be fetched before resize fills them.
    pixels.reserve(count);
    FetchMemory(pixels.data(), count * sizeof(Color32));
    pixels.resize(count, color);
}

Picture Picture::FromPng(std::string_view bytes, Notes* notes) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) Fail(image);
    constexpr uint32_t largest = 16384;
    // Checked from the header, before memory for the pixels is taken.
    if (image.width > largest || image.height > largest) {
        png_image_free(&image);
        throw std::runtime_error("a picture this large can't be drawn");
    }
    image.format = PNG_FORMAT_RGBA;
    Picture picture(static_cast<int>(image.width), static_cast<int>(image.height));
    if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), -static_cast<int>(PNG_IMAGE_ROW_STRIDE(image)), nullptr))
        Fail(image);
    if (notes) ReadNotes(bytes, *notes);
    return picture;
}

std::string Picture::ToPng() const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<uint32_t>(width);
    image.height = static_cast<uint32_t>(height);
    image.format = PNG_FORMAT_RGBA;
    int stride = -static_cast<int>(PNG_IMAGE_ROW_STRIDE(image));
    png_alloc_size_t size = 0;
    // Without a buffer this call just works out the size; the second one writes.
    if (!png_image_write_to_memory(&image, nullptr, &size, false, pixels.data(), stride, nullptr)) Fail(image);
    std::string bytes(size, '\0');
    if (!png_image_write_to_memory(&image, bytes.data(), &size, false, pixels.data(), stride, nullptr)) Fail(image);
    bytes.resize(size);
    return bytes;
}

}  // namespace engine
