/*
 * Serves files out of a zip archive that is held in memory as a whole. The constructor checks
 * checksum and version, lists the entries and loads the needed ones once, so that a damaged bundle
 * fails on opening and not in the middle of play. Load may then run on several threads: each call
 * takes an archive handle of its own from `idle`, or opens another over the same bytes.
 */
#include "engine/assets/Bundle.h"

#include <zip.h>
#include <zlib.h>

#include <cerrno>
#include <cstring>
#include <stdexcept>

#include "engine/platform/Application.h"

namespace engine {

namespace {

// 268435456 bytes, 256 MiB, for a single unpacked file.
constexpr uint64_t MaximumFileSize = 256 << 20;  // a damaged bundle may claim any size

struct ZipError {
    zip_error_t error;
    ZipError() { zip_error_init(&error); }
    ~ZipError() { zip_error_fini(&error); }
    [[noreturn]] void Throw() { throw std::runtime_error(zip_error_strerror(&error)); }
};

std::string ReadWhole(const std::string& address) {
    std::string file;
    // Cleared because a successful call need not reset it; a reason left from earlier would
    // otherwise end up in the message.
    errno = 0;
    if (!ReadFile(address, file)) throw std::runtime_error(errno == 0 ? "it can't be read whole" : std::strerror(errno));
    if (file.empty()) throw std::runtime_error("the file is empty");  // for the library that would be a good archive
    return file;
}

}  // namespace

void Bundle::Closer::operator()(zip* archive) const {
    // Closes the archive without writing anything back.
    zip_discard(archive);
}

Bundle::Bundle(const std::string& address, uint32_t checksum, const Hash128& version)
    : AssetStore(address.substr(address.rfind('/') + 1)), file(ReadWhole(address)) {
    if (checksum != 0 && crc32_z(0, reinterpret_cast<const Bytef*>(file.data()), file.size()) != checksum)
        throw std::runtime_error("its checksum is wrong");

    Archive archive = Open();
    int length = 0;
    const char* comment = zip_get_archive_comment(archive.get(), &length, ZIP_FL_ENC_RAW);
    if (version != Hash128{} && std::string_view(comment, static_cast<size_t>(length)) != version.Text())
        throw std::runtime_error("it is another bundle, or another version");

    zip_int64_t count = zip_get_num_entries(archive.get(), 0);
    for (zip_int64_t entry = 0; entry < count; entry++) {
        const char* path = zip_get_name(archive.get(), entry, 0);
        // Names ending in '/' are folders. An entry is noted only when Add took the path, which
        // keeps `entries` in step with Paths(): with "ui/" and "ui/a.png", index 0 leads to entry
        // 1.
        if (path && !std::string_view(path).ends_with('/') && Add(path)) entries.push_back(entry);
    }
    // Put back before the check, so that its loads use this handle instead of opening another.
    idle.push_back(std::move(archive));
    CheckNeeded();
}

Bundle::~Bundle() = default;

// A picture or a sound may be missing, but nobody expects a screen without some of its parts, or a runner without his body.
void Bundle::CheckNeeded() const {
    for (size_t i = 0; i < Paths().size(); i++) {
        if (Paths()[i].ends_with(".png") || Paths()[i].ends_with(".wav")) continue;
        try {
            // The content is thrown away; what counts is whether loading throws.
            Load(i);
        } catch (const std::runtime_error& error) {
            throw std::runtime_error(Spelling(i) + ": " + error.what());
        }
    }
}

Bundle::Archive Bundle::Open() const {
    ZipError error;
    zip_source_t* source = zip_source_buffer_create(file.data(), file.size(), 0, &error.error);
    if (!source) error.Throw();
    Archive archive(zip_open_from_source(source, ZIP_RDONLY, &error.error));
    if (archive) return archive;
    // libzip takes over the source only when opening succeeds.
    zip_source_free(source);
    error.Throw();
}

std::string Bundle::Load(size_t index) const {
    Archive archive;
    {
        std::lock_guard guard(lock);
        if (!idle.empty()) {
            archive = std::move(idle.back());
            idle.pop_back();
        }
    }
    // Opened outside the lock, so other threads needn't wait. There come to be as many handles as
    // loads ran at once.
    if (!archive) archive = Open();

    zip_stat_t status;
    if (zip_stat_index(archive.get(), entries[index], 0, &status) != 0 || !(status.valid & ZIP_STAT_SIZE))
        throw std::runtime_error(zip_strerror(archive.get()));
    if (status.size > MaximumFileSize) throw std::runtime_error("it is too large");

    std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> entry(zip_fopen_index(archive.get(), entries[index], 0), zip_fclose);
    if (!entry) throw std::runtime_error(zip_strerror(archive.get()));
    // The size may be a lie, so memory is taken only as the content comes.
    std::string content;
    constexpr size_t portion = 1 << 20;
    while (true) {
        size_t before = content.size();
        // Asks for one byte more than claimed, to notice content that is too long. For a size of
        // 100 it asks for 101 and gets 100, then asks for 1 and gets 0, which ends the loop; 101
        // bytes would throw below.
        content.resize(before + std::min<size_t>(portion, status.size - before + 1));
        zip_int64_t taken = zip_fread(entry.get(), content.data() + before, content.size() - before);
        if (taken < 0) throw std::runtime_error(zip_error_strerror(zip_file_get_error(entry.get())));
        content.resize(before + static_cast<size_t>(taken));
        if (taken == 0) break;
        if (content.size() > status.size) throw std::runtime_error("it is longer than it says");
    }
    if (content.size() != status.size) throw std::runtime_error("it is shorter than it says");
    // The open entry belongs to the archive, so it is closed before another thread can take that
    // handle.
    entry.reset();

    std::lock_guard guard(lock);
    idle.push_back(std::move(archive));
    return content;
}

}  // namespace engine
