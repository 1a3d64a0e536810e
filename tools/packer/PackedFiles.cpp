/*
 * Lists a bundle's files and reads each when asked; `files` runs parallel to the store's paths, so
 * one index fits both, and a refused path must add nothing.
 */
#include "tools/packer/PackedFiles.h"

#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Application.h"

namespace packer {

using namespace engine;

void PackedFiles::Add(const std::string& path, const std::string& file) {
    if (AssetStore::Add(path))
        files.push_back(file);
    else
        Log::Error("{}: {} has the same path \"{}\"", file, files[*Find(ToLower(path))], path);
}

std::string PackedFiles::Load(size_t index) const {
    std::string bytes;
    if (!ReadFile(files[index], bytes)) throw std::runtime_error("can't be read");
    return bytes;
}

}  // namespace packer
