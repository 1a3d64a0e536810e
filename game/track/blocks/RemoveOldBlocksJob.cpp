/*
 * Takes passed blocks off the front of the list, one a call, and clears a site's cache when its
 * last block goes.
 */
#include "game/track/blocks/RemoveOldBlocksJob.h"

#include "game/resources/ResLoad.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/PlacedBlock.h"

namespace game {

bool RemoveOldBlocksJob::HasBlockToRemove() {
    const auto& blocks = LevelController::instance->ActiveBlocks;
    return GameConstants::PlayerTransform && !blocks.empty() && blocks.front()->IsSettled() &&
           GameConstants::PlayerTransform->Position().z > blocks.front()->EndZ() + minDistanceBackwards;
}

JobStatus RemoveOldBlocksJob::Run(FrameJobScheduler&) {
    auto& blocks = LevelController::instance->ActiveBlocks;
    bool remove = force ? !blocks.empty() && blocks.front()->IsSettled() : HasBlockToRemove();
    if (remove) {
        const SiteId site = blocks.front()->Template.Site;
        blocks.front()->DestroyBlock();
        blocks.erase(blocks.begin());
        // The current site keeps its cache even without blocks, as new ones may need it; another
        // site loses it once no remaining block uses it.
        const bool isLeft = site != LevelController::instance->CurrentSite() &&
                            std::ranges::none_of(blocks, [&](const auto& placed) { return placed->Template.Site == site; });
        if (isLeft) ResLoad::instance->ClearSiteCache(site);
        if (!blocks.empty()) return JobStatus::CallAgain;
    }
    // Zero lets LevelBlocks queue this same job object again.
    State = 0;
    return JobStatus::Done;
}

}  // namespace game
