// Fills a pool up to a number of objects, one a call, when its template has been loaded.
//
// The objects wait hidden beside the track, each pool in a row of its own.
#pragma once

#include <memory>
#include <string>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/jobs/FrameJob.h"

namespace game {

class BundleAssetLoad;
class ObjectPool;

class PoolFillJob final : public FrameJob {
public:
    // Without a load, the job starts one for the path. A pool that has a template needs neither. When the pool is gone, so
    // is the work.
    PoolFillJob(std::string path, std::shared_ptr<BundleAssetLoad> load, const std::shared_ptr<ObjectPool>& pool, Node* parent,
                int targetCount, int parkRow, int pathIndex);
    JobStatus Run(FrameJobScheduler& scheduler) override;

private:
    JobStatus Begin(ObjectPool& pool);
    JobStatus TakeTemplate(ObjectPool& pool);
    JobStatus MakeItem(ObjectPool& pool);

    std::string Path;
    std::shared_ptr<BundleAssetLoad> Load;
    std::weak_ptr<ObjectPool> Pool;
    Ref<Node> Parent;
    int TargetCount;
    int ToAdd = 0;
    int ParkRow;
    int PathIndex;
};

}  // namespace game
