// MadeFiles: files that were made of sources, kept from build to build for as long as their sources stay the same.
#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "tools/packer/Drawings.h"

namespace packer {

class MadeFiles {
public:
    explicit MadeFiles(std::string folder) : folder(std::move(folder)) {}

    struct Kept {
        std::string name;  // as `make` gave it, with its folders
        std::string path;  // where it lies now
    };
    // What `make` gives, by name. `source` is all that it depends on.
    std::vector<Kept> Get(std::string_view source, const std::function<std::vector<MadeFile>()>& make);
    // Removes what nobody has asked for since the start.
    void RemoveOthers() const;

private:
    std::string folder;
    std::set<std::string> used;
};

}  // namespace packer
