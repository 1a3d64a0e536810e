// SiteTemplateBase: what the configuration changes in a site of the track. The track derives its SiteTemplate from it.
#pragma once

#include <memory>

#include "engine/core/Asset.h"
#include "game/foundation/Namespace.h"

namespace game {

class BlockTemplate;
enum class BlockId : int32_t;
struct RandomWeight;

class SiteTemplateBase : public Asset {
public:
    // The chances of a change to this site, and of leaving it where one may and where one must. Those of the configuration
    // in force: the same objects, which remember what was chosen.
    std::shared_ptr<RandomWeight> WeightPickByRandom, WeightOptionalTransition, WeightForcedTransition;
    // Gives it weights where it has none.
    virtual void InitWeights() = 0;

    // Takes other libraries of blocks, a BlockInfo each, in the place of its own; none leaves that one as it is.
    virtual void OverrideBlocks(const std::shared_ptr<Asset>& levelBlocks, const std::shared_ptr<Asset>& transitionBlocks) = 0;
    // Back to its own ones.
    virtual void RestoreBlocks() = 0;
    // After each change of the libraries.
    virtual void BuildIndexLists() = 0;
    // None when there is no such block.
    virtual const BlockTemplate* FindBlock(BlockId identifier) const = 0;
};

}  // namespace game
