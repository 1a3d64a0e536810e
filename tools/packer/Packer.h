// Packer: checks all content and turns it into what the game reads.
//
// The content folder has a folder for each bundle, and "builtin" for what is read before any bundle is open. Inside, files
// lie under the paths by which the game asks for them. Drawings become sprites, and "NAME.ttf.source", a line with the path
// of an installed font and, for a collection, "#" and the number of its face, becomes NAME.ttf with the characters that
// the content uses. Scripts may lie beside what they make. The folder "sites" tells what the track's places are built of.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "tools/packer/BundleWriter.h"
#include "tools/packer/MadeFiles.h"
#include "tools/packer/PackedFiles.h"

namespace packer {

class Packer {
public:
    // Keeps what takes long to make in the folder OUTPUT-made.
    Packer(std::string content, std::string output);

    // All types must be registered. Every mistake is a line in the log, and then the answer is false. What can be read is
    // written all the same: work on the rest goes on.
    bool Run();

private:
    void Gather(const std::shared_ptr<PackedFiles>& bundle);
    void GatherFile(PackedFiles& bundle, const std::string& path, const std::string& file);
    void AddMade(PackedFiles& bundle, const std::string& folder, const std::vector<MadeFiles::Kept>& kept);
    void GatherSites();
    void GatherFonts();
    void ReadAll();
    // Built-in assets come with all that they refer to.
    void AddNeeds(const engine::AssetStore& store, size_t index, Contents& builtIn) const;
    Contents GatherBuiltIn() const;
    void WriteBuiltIn(const Contents& contents) const;
    void WriteBundles(const Contents& builtIn) const;

    struct FontSource {
        PackedFiles* bundle;
        std::string path, file;
    };

    std::string content, output;
    MadeFiles made;
    std::vector<std::shared_ptr<PackedFiles>> bundles;  // the built-in folder is the last one
    std::vector<FontSource> fonts;
    std::set<char32_t> characters;  // in all texts
};

}  // namespace packer
