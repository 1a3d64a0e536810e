/*
 * Fills the object pool of one collectable type with one item per call, so that the work spreads
 * over several calls.
 */
#include "game/track/objects/CollectablePoolCreateJob.h"

#include "game/resources/ResLoad.h"
#include "game/track/LevelController.h"

namespace game {

JobStatus CollectablePoolCreateJob::Run(FrameJobScheduler&) {
    if (!pool) {
        auto& pools = LevelController::instance->DictObjectPools;
        auto key = static_cast<int16_t>(type);
        pool = pools.Get(key);
        // A pool that exists already is filled further with the requested number of items.
        if (!pool) {
            auto templates = ResLoad::instance->DictToCollectableTemplateArray.Get(key);
            auto source = templates ? templates->Get(0) : nullptr;
            // A type without a template ends the job and leaves no pool behind.
            if (!source) return JobStatus::Done;
            pool = std::make_shared<ObjectPool>(source, NameOf(type), left);
            pool->DefaultParent = Node::Make(NameOf(type) + " pool holder", parent.Get());
            // Type 3 waits at z -30, with its items 2 apart in height.
            pool->DefaultPosition = {-50, 0, -10 * key};
            pool->DefaultPositionOffsetPerItem = {0, 2, 0};
            pools.Add(key, pool);
        }
    }
    pool->CreateItem(true);
    return --left > 0 ? JobStatus::CallAgain : JobStatus::Done;
}

}  // namespace game
