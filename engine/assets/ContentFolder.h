// ContentFolder: a folder and all below it as a place to read assets from.
#pragma once

#include "engine/assets/AssetStore.h"

namespace engine {

class ContentFolder final : public AssetStore {
public:
    // A folder that doesn't exist is empty.
    ContentFolder(std::string name, std::string folder);

    std::string Place(size_t index) const override { return folder + "/" + Spelling(index); }
    std::string Load(size_t index) const override;

private:
    std::string folder;
};

}  // namespace engine
