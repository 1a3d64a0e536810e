#include "engine/assets/Bundle.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zip.h>
#include <zlib.h>

#include <cerrno>
#include <cstring>
#include <stdexcept>

namespace engine {

namespace {

constexpr uint64_t MaximumFileSize = 256 << 20;  // a damaged bundle may claim any size

struct ZipError {
    zip_error_t error;
    ZipError() { zip_error_init(&error); }
    ~ZipError() { zip_error_fini(&error); }
    [[noreturn]] void Throw() { throw std::runtime_error(zip_error_strerror(&error)); }
};

}  // namespace

Bundle::Mapping::Mapping(const std::string& address) {
    int descriptor = open(address.c_str(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0) throw std::runtime_error(std::strerror(errno));
    struct stat status {};
    fstat(descriptor, &status);
    size = static_cast<size_t>(status.st_size);
    bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, descriptor, 0);
    int problem = errno;
    close(descriptor);
    if (bytes == MAP_FAILED) throw std::runtime_error(size == 0 ? "the file is empty" : std::strerror(problem));
}

Bundle::Mapping::~Mapping() {
    munmap(bytes, size);
}

void Bundle::Closer::operator()(zip* archive) const {
    zip_discard(archive);
}

Bundle::Bundle(const std::string& address, uint32_t checksum)
    : AssetStore(address.substr(address.rfind('/') + 1)), file(address) {
    if (checksum != 0 && crc32_z(0, static_cast<const Bytef*>(file.bytes), file.size) != checksum)
        throw std::runtime_error("its checksum is wrong");

    Archive archive = Open();
    zip_int64_t count = zip_get_num_entries(archive.get(), 0);
    for (zip_int64_t entry = 0; entry < count; entry++) {
        const char* path = zip_get_name(archive.get(), entry, 0);
        if (path && !std::string_view(path).ends_with('/') && Add(path)) entries.push_back(entry);
    }
    idle.push_back(std::move(archive));
    CheckTemplates();
}

Bundle::~Bundle() = default;

// A picture or a sound may be missing, but nobody expects a screen without some of its parts.
void Bundle::CheckTemplates() const {
    for (size_t i = 0; i < Paths().size(); i++) {
        if (!Paths()[i].ends_with(".prefab") && !Paths()[i].ends_with(".scene")) continue;
        try {
            Load(i);
        } catch (const std::runtime_error& error) {
            throw std::runtime_error(Spelling(i) + ": " + error.what());
        }
    }
}

Bundle::Archive Bundle::Open() const {
    ZipError error;
    zip_source_t* source = zip_source_buffer_create(file.bytes, file.size, 0, &error.error);
    if (!source) error.Throw();
    Archive archive(zip_open_from_source(source, ZIP_RDONLY, &error.error));
    if (archive) return archive;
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
        content.resize(before + std::min<size_t>(portion, status.size - before + 1));
        zip_int64_t taken = zip_fread(entry.get(), content.data() + before, content.size() - before);
        if (taken < 0) throw std::runtime_error(zip_error_strerror(zip_file_get_error(entry.get())));
        content.resize(before + static_cast<size_t>(taken));
        if (taken == 0) break;
        if (content.size() > status.size) throw std::runtime_error("it is longer than it says");
    }
    if (content.size() != status.size) throw std::runtime_error("it is shorter than it says");
    entry.reset();

    std::lock_guard guard(lock);
    idle.push_back(std::move(archive));
    return content;
}

}  // namespace engine
