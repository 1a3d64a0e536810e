/*
 * Keeps made files in a folder named after the hash of their source, so that a later build with
 * the same source finds that folder and doesn't call `make`.
 */
#include "tools/packer/MadeFiles.h"

#include <filesystem>
#include <stdexcept>

#include "engine/platform/Application.h"
#include "tools/packer/BundleWriter.h"

namespace packer {

using namespace engine;
namespace files = std::filesystem;

std::vector<MadeFiles::Kept> MadeFiles::Get(std::string_view source, const std::function<std::vector<MadeFile>()>& make) {
    std::string name = HashOf(source).Text();
    files::path kept = files::path(folder) / name;
    used.insert(name);
    if (!files::exists(kept)) {
        // `make` may throw halfway. The files gather under another name and get the final one when
        // all are written, for a folder with that name counts as finished.
        files::path unfinished = kept.string() + ".new";
        files::remove_all(unfinished);
        files::create_directories(unfinished);
        for (const MadeFile& made : make()) {
            files::create_directories((unfinished / made.name).parent_path());
            if (!WriteFile(unfinished / made.name, made.bytes)) throw std::runtime_error("its result can't be kept");
        }
        files::rename(unfinished, kept);
    }
    std::vector<Kept> found;
    for (const auto& entry : files::recursive_directory_iterator(kept))
        if (entry.is_regular_file()) found.push_back({entry.path().lexically_relative(kept), entry.path()});
    std::ranges::sort(found, {}, &Kept::name);
    return found;
}

void MadeFiles::RemoveOthers() const {
    if (!files::exists(folder)) return;
    std::vector<files::path> old;
    for (const auto& entry : files::directory_iterator(folder))
        if (!used.contains(entry.path().filename())) old.push_back(entry.path());
    // Removed after the loop, since changing a folder while iterating over it leaves open what the
    // iterator sees.
    for (const files::path& path : old) files::remove_all(path);
}

}  // namespace packer
