// Bundle: a zip file as a place to read assets from. It lies in memory, and nothing from inside reaches the disk.
#pragma once

#include <cstdint>
#include <memory>
#include <mutex>

#include "engine/assets/AssetStore.h"

struct zip;

namespace engine {

class Bundle final : public AssetStore {
public:
    // Throws a std::runtime_error when it can't be opened, anything in it but a picture or a sound is damaged, or it isn't the
    // `version` that it should be, which its archive comment tells. `checksum` is the CRC-32 of the whole file. Without them
    // neither is checked.
    explicit Bundle(const std::string& address, uint32_t checksum = 0, const Hash128& version = {});
    ~Bundle() override;

    std::string Load(size_t index) const override;

private:
    struct Closer {
        void operator()(zip* archive) const;
    };
    using Archive = std::unique_ptr<zip, Closer>;
    Archive Open() const;
    void CheckNeeded() const;

    const std::string file;         // all of it: on the disk it may change or go away meanwhile
    std::vector<uint64_t> entries;  // the archive's own numbers for the files
    // Only one thread at a time may read through an archive, so each takes one for itself.
    mutable std::mutex lock;
    mutable std::vector<Archive> idle;
};

}  // namespace engine
