// PackedFiles: all that goes into one bundle, wherever it lies: files of the content folder, and what was made of them.
#pragma once

#include <string>
#include <vector>

#include "engine/assets/AssetStore.h"

namespace packer {

class PackedFiles final : public engine::AssetStore {
public:
    explicit PackedFiles(std::string name) : AssetStore(std::move(name)) {}

    // An error line when there is already one under that path.
    void Add(const std::string& path, const std::string& file);

    std::string Place(size_t index) const override { return files[index]; }
    std::string Load(size_t index) const override;

private:
    std::vector<std::string> files;
};

}  // namespace packer
