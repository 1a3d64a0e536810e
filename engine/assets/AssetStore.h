// AssetStore: files under their paths, and the assets that they hold. Bundles and folders are such stores.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/assets/Assets.h"

namespace engine {

class AssetStore : public AssetSource {
public:
    const std::string& Name() const final { return name; }
    const std::vector<std::string>& Paths() const final { return paths; }
    bool Has(std::string_view path) const final;
    std::shared_ptr<Asset> Read(std::string_view path) final;
    std::shared_ptr<AssetRead> ReadAsync(std::string_view path) final;
    using AssetSource::Read;

    // Any thread, like all below. `path` is in lower case.
    std::optional<size_t> Find(const std::string& path) const;
    // With the letters that it was stored with.
    const std::string& Spelling(size_t index) const { return spellings[index]; }
    // For log lines: what a person would open.
    virtual std::string Place(size_t index) const { return name + "/" + spellings[index]; }
    // Throws a std::runtime_error when the file is damaged.
    virtual std::string Load(size_t index) const = 0;

protected:
    explicit AssetStore(std::string name) : name(std::move(name)) {}
    // False when there is already one under that name.
    bool Add(std::string path);

private:
    std::string name;
    std::vector<std::string> paths, spellings;
    std::unordered_map<std::string, size_t> indexes;
};

}  // namespace engine
