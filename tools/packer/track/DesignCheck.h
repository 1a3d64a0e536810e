// DesignCheck: finds what is wrong with the drawings of a site's track: what can't be passed, isn't fair, or isn't there.
#pragma once

#include <string>
#include <vector>

#include "game/config/GeneralConfigsAsset.h"
#include "tools/packer/track/Design.h"
#include "tools/packer/track/SiteSource.h"

namespace packer {

// A line each, with file and line; empty when all is well.
std::vector<std::string> FindMistakes(const SiteSource& site, const std::vector<Design>& designs,
                                      const game::GeneralConfigsAsset& configuration, const std::string& file);

}  // namespace packer
