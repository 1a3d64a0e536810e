/*
 * Lists the files below a folder once, when constructed, and reads one from the disk whenever it
 * is loaded.
 */
#include "engine/assets/ContentFolder.h"

#include <filesystem>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/platform/Application.h"

namespace engine {

ContentFolder::ContentFolder(std::string storeName, std::string folderPath)
    : AssetStore(std::move(storeName)), folder(std::move(folderPath)) {
    namespace files = std::filesystem;
    // With an error code nothing throws: a folder that can't be opened gives an iterator already
    // at its end.
    std::error_code error;
    std::vector<std::string> found;
    for (files::recursive_directory_iterator at(folder, error), end; at != end; at.increment(error))
        if (at->is_regular_file(error)) found.push_back(at->path().lexically_relative(folder).generic_string());
    // Directories are listed in no particular order. Sorting fixes which of two clashing names is
    // added first and so kept.
    std::ranges::sort(found);
    for (std::string& path : found)
        if (!Add(path)) Log::Error("{}/{}: another file has this name in other letters", folder, path);
}

std::string ContentFolder::Load(size_t index) const {
    std::string bytes;
    if (!ReadFile(Place(index), bytes)) throw std::runtime_error("can't be read");
    return bytes;
}

}  // namespace engine
