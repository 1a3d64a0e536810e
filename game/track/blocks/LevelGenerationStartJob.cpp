/*
 * Starts the track afresh in two stages. The first clears the old blocks and resets the positions,
 * the second queues blocks until enough track lies ahead. Between them the job queues a successor
 * with State 1, so that the second stage comes after the clearing job and whatever else was
 * queued. While PausedState1 holds, the second stage is put off.
 */
#include "game/track/blocks/LevelGenerationStartJob.h"

#include "game/track/LevelController.h"
#include "game/track/blocks/BlockSequencer.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/blocks/RemoveOldBlocksJob.h"
#include "game/track/sites/SiteTemplate.h"
#include "game/track/ways/PathSliceBuilderResetJob.h"

namespace game {

namespace {

constexpr float TrackStart = -5;  // a little behind the runner
// MostBlocks limits the tries in BeginTrack, and tries that yield no block count too.
constexpr int MostWaitingFrames = 61, MostBlocks = 22;

}  // namespace

JobStatus LevelGenerationStartJob::Run(FrameJobScheduler& scheduler) {
    if (State == 0) {
        ClearTrack(scheduler);
    } else if (PausedState1) {
        // Index 0 to 60 yield a frame each. If the pause still holds on the 62nd call, the job
        // goes on below and queues itself anew.
        if (Index++ < MostWaitingFrames) return JobStatus::YieldFrame;
    } else {
        BeginTrack(scheduler);
        return JobStatus::Done;
    }
    // Behind what others have queued meanwhile.
    auto next = std::make_shared<LevelGenerationStartJob>(followTargetZOverride);
    next->State = 1;
    scheduler.AddJob(next->SetRandomIndex(RandomIndex));
    return JobStatus::Done;
}

void LevelGenerationStartJob::ClearTrack(FrameJobScheduler& scheduler) const {
    LevelController& level = *LevelController::instance;
    SiteTemplate& site = *level.SiteTemplateForFog;
    level.zPosForNextBlock = level.zPosFarActivated = TrackStart;
    level.BlockGenYPosition = site.GroundY();
    // The site used for the fog becomes the current one, so BeginTrack picks its blocks from the
    // same site whose ground height was set above.
    if (level.CurrentSiteTemplate != &site) level.ChangeCurrentSiteTemplate(site);
    // Queued before the successor job, which must not lay new blocks until the old ones are
    // cleared.
    scheduler.AddJob(std::make_shared<RemoveOldBlocksJob>(true));
    level.PowerupSpawnLimits.StartAfterFlight(RandomIndex);
    level.BlockGenerationOnHoldUntil = LevelBlocks::HoldForGood;  // until then
}

void LevelGenerationStartJob::BeginTrack(FrameJobScheduler& scheduler) const {
    LevelController& level = *LevelController::instance;
    SiteTemplate& site = *level.CurrentSiteTemplate;
    BlockOrder order{.queue = scheduler, .stream = RandomIndex};
    auto first = BlockSpawner::QueueBlock(order, site, 0);
    float length = first ? first->GetLength() : 0;
    // Lifts the hold that ClearTrack set. The blocks queued below may set a new one when they
    // finish.
    level.BlockGenerationOnHoldUntil = LevelBlocks::NoHold;
    // If the minimum were 200 and the blocks 60 long, three would follow the first, for 240. Null
    // adds no length, and without the limit a site that yields no blocks would keep this loop
    // running. The current site is read again in each round, so a change of site is followed.
    for (int i = 0; i < MostBlocks && length < GameConstants::MinimumBlockGenerationDistance; i++)
        if (auto placed = BlockSequencer::QueueNextBlock(order, *level.CurrentSiteTemplate, true)) length += placed->GetLength();
    level.ResetCheckPosDistanceCounter(length);
    level.SetSiteDistanceTimer(level.CurrentSite(), length);
    level.SetFogSiteTemplate(level.CurrentSiteTemplate);
    level.CheckEnergyCheckpointMissed();
    // Queued after the jobs of the blocks, so it comes behind them in the order of adding.
    scheduler.AddJob(std::make_shared<PathSliceBuilderResetJob>(followTargetZOverride)->SetRandomIndex(RandomIndex));
}

}  // namespace game
