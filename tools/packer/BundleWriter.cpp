/*
 * Computes the version of a bundle from its name and content and writes the content as a zip
 * archive with that version as its comment. Contents is sorted by path, so equal content gives
 * equal versions and the same order of entries.
 */
#include "tools/packer/BundleWriter.h"

#include <zip.h>

#include <filesystem>
#include <stdexcept>

#include "engine/core/Hash.h"
#include "engine/platform/Application.h"

namespace packer {

using namespace engine;

// Keeps the front of the SHA-512 digest, as many bytes as a Hash128 holds.
Hash128 HashOf(std::string_view bytes) {
    std::array<uint8_t, 64> digest = Sha512(BytesOf(bytes));
    Hash128 hash;
    std::copy_n(digest.begin(), hash.bytes.size(), hash.bytes.begin());
    return hash;
}

Hash128 HashOf(std::string_view name, const Contents& contents) {
    // With the name in front, two empty bundles still get different versions.
    std::string list = std::string(name) + "\n";
    for (const auto& [path, bytes] : contents) list += path + " " + HashOf(bytes).Text() + "\n";
    return HashOf(list);
}

void WriteBundle(const std::string& address, const Contents& contents, const Hash128& version) {
    const std::string comment = version.Text();
    if (contents.empty()) {
        // The library writes no file then, but some bundles are empty: only the record that ends each archive.
        const std::string end = std::string("PK\5\6") + std::string(16, '\0') + static_cast<char>(comment.size()) + '\0';
        if (!WriteFile(address, end + comment)) throw std::runtime_error("can't write " + address);
        return;
    }
    std::string unfinished = address + ".new";
    int problem = 0;
    zip_t* archive = zip_open(unfinished.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &problem);
    if (!archive) throw std::runtime_error("can't write " + unfinished);
    zip_set_archive_comment(archive, comment.data(), static_cast<zip_uint16_t>(comment.size()));
    for (const auto& [path, bytes] : contents) {
        // The 0 leaves the bytes with the caller. They are read in zip_close, so the contents must
        // live until then.
        zip_source_t* source = zip_source_buffer(archive, bytes.data(), bytes.size(), 0);
        zip_int64_t index = zip_file_add(archive, path.c_str(), source, ZIP_FL_ENC_UTF_8);
        bool isCompressed = path.ends_with(".png") || path.ends_with(".wav") || path.ends_with(".mp3");
        zip_set_file_compression(archive, index, isCompressed ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 0);
        // A fixed time, or each run would give other bytes.
        zip_file_set_mtime(archive, index, 0, 0);
    }
    // The actual writing happens here. After a failure the archive is still open and has to be
    // discarded, but only once its message is copied.
    if (zip_close(archive) != 0) {
        std::string message = zip_strerror(archive);
        zip_discard(archive);
        throw std::runtime_error("can't write " + unfinished + ": " + message);
    }
    std::filesystem::rename(unfinished, address);
}

}  // namespace packer
