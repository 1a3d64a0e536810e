// VersionRecord: which versions of which bundles have been opened on this machine. A small file in the persistent folder.
#pragma once

#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Assets.h"

namespace engine {

// Any thread.
class VersionRecord {
public:
    static VersionRecord& Get();

    bool Has(std::string_view bundle, const Hash128& version);
    void Add(std::string_view bundle, const Hash128& version);
    void Forget(std::string_view bundle);

private:
    void Read();
    void Write() const;

    std::mutex lock;
    bool wasRead = false;
    std::vector<BundleManifest::Entry> entries;
};

}  // namespace engine
