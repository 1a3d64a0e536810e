/*
 * Moves through three steps kept in State: 0 looks at what the pool already has, 1 waits for the
 * template, and 2 makes one object a call. The pool is held weakly and locked anew for each slice,
 * so the job doesn't keep it alive.
 */
#include "game/foundation/jobs/PoolFillJob.h"

#include "game/foundation/FileEndings.h"
#include "game/foundation/ObjectPool.h"
#include "game/foundation/ResLoadBase.h"

namespace game {

PoolFillJob::PoolFillJob(std::string path, std::shared_ptr<BundleAssetLoad> load, const std::shared_ptr<ObjectPool>& pool,
                         Node* parent, int targetCount, int parkRow, int pathIndex)
    : Path(std::move(path)),
      Load(std::move(load)),
      Pool(pool),
      Parent(parent),
      TargetCount(targetCount),
      ParkRow(parkRow),
      PathIndex(pathIndex) {}

JobStatus PoolFillJob::Run(FrameJobScheduler&) {
    std::shared_ptr<ObjectPool> pool = Pool.lock();
    if (!pool) return JobStatus::Done;
    switch (State) {
        case 0:
            return Begin(*pool);
        case 1:
            return TakeTemplate(*pool);
        default:
            return MakeItem(*pool);
    }
}

JobStatus PoolFillJob::Begin(ObjectPool& pool) {
    if (pool.TemplateSet) {
        // With a target of 5 and 3 pooled, 2 are made; with 8 pooled the result is -3 and the job
        // ends.
        ToAdd = TargetCount - pool.PooledCount();
        State = 2;
        return ToAdd > 0 ? MakeItem(pool) : JobStatus::Done;
    }
    ToAdd = TargetCount;
    // A load passed in by the caller may have started long before this job's turn.
    if (!Load) Load = ResLoadBase::LoadBundleAssetAsync(Path, TemplateEnding, PathIndex, 1);
    State = 1;
    return JobStatus::CallAgain;
}

JobStatus PoolFillJob::TakeTemplate(ObjectPool& pool) {
    if (!Load->IsDone()) return JobStatus::AsyncLoad;
    std::shared_ptr<Template> loaded = Load->GetTransform();
    if (!loaded) return JobStatus::Done;
    pool.SetTemplate(loaded);
    pool.DefaultParent = Parent;
    // Row 0 waits at z -10 and row 2 at z -30; within a row the offset adds 2 in height per item.
    pool.DefaultPosition = {-60, 0, -10 - 10 * ParkRow};
    pool.DefaultPositionOffsetPerItem = {0, 2, 0};
    State = 2;
    return ToAdd > 0 ? JobStatus::CallAgain : JobStatus::Done;
}

JobStatus PoolFillJob::MakeItem(ObjectPool& pool) {
    pool.CreateItem(true);
    // Index counts the objects made by this job, so with ToAdd at 2 the second call ends it.
    return ++Index < ToAdd ? JobStatus::CallAgain : JobStatus::Done;
}

}  // namespace game
