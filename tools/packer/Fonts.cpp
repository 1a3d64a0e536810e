/*
 * Reduces one face of a font file to the characters asked for, using HarfBuzz's subsetter, and
 * returns the result as the bytes of a new font file.
 */
#include "tools/packer/Fonts.h"

#include <hb-subset.h>

#include <memory>
#include <stdexcept>

namespace packer {

namespace {

template <auto free>
struct FreeWith {
    void operator()(auto* thing) const { free(thing); }
};
using Blob = std::unique_ptr<hb_blob_t, FreeWith<hb_blob_destroy>>;
using Face = std::unique_ptr<hb_face_t, FreeWith<hb_face_destroy>>;
using Input = std::unique_ptr<hb_subset_input_t, FreeWith<hb_subset_input_destroy>>;

}  // namespace

std::string CutFont(const std::string& file, unsigned face, const std::set<char32_t>& characters) {
    Blob blob(hb_blob_create_from_file_or_fail(file.c_str()));
    if (!blob) throw std::runtime_error("there is no font " + file);
    if (face >= hb_face_count(blob.get())) throw std::runtime_error(file + " has no such face");
    Face whole(hb_face_create(blob.get(), face));

    Input input(hb_subset_input_create_or_fail());
    // The set belongs to the input and is freed with it, so it has no owner here.
    hb_set_t* kept = hb_subset_input_unicode_set(input.get());
    for (char32_t character : characters) hb_set_add(kept, character);
    Face cut(hb_subset_or_fail(whole.get(), input.get()));
    if (!cut) throw std::runtime_error(file + " can't be cut down");

    // This is a reference of our own, which the Blob gives back.
    Blob result(hb_face_reference_blob(cut.get()));
    unsigned size = 0;
    const char* bytes = hb_blob_get_data(result.get(), &size);
    // Copied with its size, since font data contains zero bytes and the blob ends with this
    // function.
    return {bytes, size};
}

}  // namespace packer
