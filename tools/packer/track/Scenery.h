// Scenery: strews ground and props beside the road: by chance, but a block always looks the same.
#pragma once

#include "tools/packer/track/Design.h"
#include "tools/packer/track/SiteSource.h"

namespace packer {

// Sets the grounds and props of the design's block. Throws a std::runtime_error when the site lacks what it names.
void StrewScenery(const SiteSource& site, const Design& design, game::BlockTemplate& block);

}  // namespace packer
