// BlockMaker: turns the drawing of a block into the design that the game reads.
#pragma once

#include "game/config/GeneralConfigsAsset.h"
#include "tools/packer/track/Design.h"
#include "tools/packer/track/SiteSource.h"

namespace packer {

// Throws a std::runtime_error when the site lacks a piece that the drawing needs.
game::BlockTemplate MakeBlock(const SiteSource& site, const Design& design, const game::GeneralConfigsAsset& configuration);

// All signs that a drawing may have.
std::string_view KnownSigns();
// Which of the site's triggers a drawing calls so; none when it has no such trigger.
std::optional<int> FindTrigger(const SiteSource& site, std::string_view name);
// The whole road climbs or falls, on its last four steps.
constexpr int SlopeSteps = 4;
bool IsSlope(const Design& design);

// The lane parts that each site has, in this order. Not all have the last one.
enum class LaneIndex { Left, Middle, Right, Planks, ShortHole, HoleStart, Hole, HoleEnd, Launch, SlopeUp, SlopeDown, Mark };

}  // namespace packer
