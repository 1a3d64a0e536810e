/*
 * Numbers files in the order in which they are added, finds them by lower-case path, and passes
 * reads on to the one AssetReader.
 */
#include "engine/assets/AssetStore.h"

#include "engine/assets/AssetReader.h"
#include "engine/core/Text.h"

namespace engine {

bool AssetStore::Has(std::string_view path) const {
    return Find(ToLower(path)).has_value();
}

std::shared_ptr<Asset> AssetStore::Read(std::string_view path) {
    return AssetReader::Get().Read(*this, path);
}

std::shared_ptr<AssetRead> AssetStore::ReadAsync(std::string_view path) {
    return AssetReader::Get().ReadAsync(*this, path);
}

std::optional<size_t> AssetStore::Find(const std::string& path) const {
    auto found = indexes.find(path);
    if (found == indexes.end()) return std::nullopt;
    return found->second;
}

bool AssetStore::Add(std::string path) {
    std::string lower = ToLower(path);
    // The size before the push is the new file's index in both lists. "A.png" after "a.png" is
    // refused, and the first stays.
    if (!indexes.try_emplace(lower, paths.size()).second) return false;
    paths.push_back(std::move(lower));
    spellings.push_back(std::move(path));
    return true;
}

}  // namespace engine
