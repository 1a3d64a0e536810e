// Sites: makes all that the game reads of the track's places from the files in content/sites: for each place a SITE.site, what
// it is built of, and a SITE.track, the drawings of its blocks. content/sites/README.md tells how to write them.
#pragma once

#include <string>
#include <vector>

#include "tools/packer/MadeFiles.h"

namespace packer {

// The files that became of them. Mistakes are lines in the log; a place with one is left out.
std::vector<MadeFiles::Kept> MakeSites(const std::string& contentFolder, MadeFiles& made);

}  // namespace packer
