/*
 * Leads the track over to another site. Run finds the transition the runner has passed, removes
 * the blocks that do not fit the target, one per call, and then switches the site template and
 * starts the new blocks. Where the road ends without a teleport, the blocks are left alone.
 * ChangeSiteOngoingCount goes up with a new job and down when it finishes or is dropped before
 * that.
 */
#include "game/track/ways/SiteChangeJob.h"

#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/BlockSpawner.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/grid/PathSliceBuilder.h"
#include "game/track/sites/SiteTemplate.h"

namespace game {

SiteChangeJob::SiteChangeJob(SiteId targetSite, bool endOfRoad, float heightChange, BlockType exitBlockType,
                             bool insertAfterCurrent)
    : targetSite(targetSite),
      endOfRoad(endOfRoad),
      heightChange(heightChange),
      exitBlockType(exitBlockType),
      insertAfterCurrent(insertAfterCurrent) {
    ChangeSiteOngoingCount++;
    SiteTemplate* site = SiteTemplate::Of(targetSite);
    // Noted now, so BeginTargetSite knows not to queue a first block of its own choice.
    hasOrder = site && site->predefinedBlocksUsed == PredefinedBlocksState::Yes;
}

SiteChangeJob::~SiteChangeJob() {
    // Run clears the flag before its own decrement, so a finished job is not counted down twice.
    if (ChangeSiteOngoing) ChangeSiteOngoingCount--;
}

bool SiteChangeJob::CarriesOver() const {
    return !endOfRoad || exitBlockType == BlockType::TeleportTransition;
}

JobStatus SiteChangeJob::Run(FrameJobScheduler& scheduler) {
    LevelController& level = *LevelController::instance;
    if (CarriesOver() && SiteTemplate::Of(targetSite)) {
        if (State == 0) {
            FindPassedTransition();
            level.BlockGenerationOnHoldUntil = LevelBlocks::HoldForGood;  // nothing comes to the old site any more
            // Counted down before use, from the back, so an erase shifts none of the blocks still
            // to be visited: 4 blocks give 3, 2, 1.
            Index = static_cast<int16_t>(level.ActiveBlocks.size());
            State = 1;
        }
        // The first block stays in any case: the runner may stand on it.
        if (--Index > 0) {
            RemoveBlock(Index);
            return JobStatus::CallAgain;
        }
        level.speedUpDistanceCounter -= static_cast<int>(removedLength);
        level.ChangeCurrentSiteTemplate(*SiteTemplate::Of(targetSite));
        // At the end of a run the hold on block generation stays.
        if (!level.RunEnding) BeginTargetSite(scheduler);
        level.CheckEnergyCheckpointMissed();
    }
    if (PathSliceBuilder::Instance) PathSliceBuilder::Instance->ResetToNewYHeight(LevelController::CurrentGroundY);
    ChangeSiteOngoing = false;
    ChangeSiteOngoingCount--;
    return JobStatus::Done;
}

void SiteChangeJob::FindPassedTransition() {
    const auto& blocks = LevelController::instance->ActiveBlocks;
    float runner = GameConstants::PlayerTransform->Position().z;
    // Searched from the back for the last one in the list that he has passed.
    auto found = std::find_if(blocks.rbegin(), blocks.rend(), [&](const auto& placed) {
        return placed->Position.z <= runner && (placed->Template.EndOfRoad || placed->Template.TransitionBlock);
    });
    if (found != blocks.rend()) passedTransitionBlock = *found;
}

// He may still be on the ramp that leads there.
float SiteChangeJob::GroundAhead() const {
    const bool isOnRamp = passedTransitionBlock && heightChange != 0;
    // A ramp at height 2 with a change of 3 gives 5, whatever the current ground is.
    return isOnRamp ? passedTransitionBlock->Position.y + heightChange : LevelController::CurrentGroundY;
}

void SiteChangeJob::RemoveBlock(int position) {
    auto& blocks = LevelController::instance->ActiveBlocks;
    std::shared_ptr<PlacedBlock> placed = blocks[position];
    // What lies at another height is of no use to him.
    const bool isAsHigh = std::abs(placed->Position.y - GroundAhead()) < 1;
    if ((placed->Template.Site == targetSite && isAsHigh) || placed == passedTransitionBlock) return;
    bool liesAhead = !passedTransitionBlock || placed->Position.z > passedTransitionBlock->Position.z;
    // Up to the passed transition nothing is counted; the sum is later taken off
    // speedUpDistanceCounter.
    if (liesAhead && placed->IsOnWay()) removedLength += placed->Template.Length();
    placed->DestroyBlock();
    blocks.erase(blocks.begin() + position);
}

void SiteChangeJob::BeginTargetSite(FrameJobScheduler& scheduler) const {
    LevelController& level = *LevelController::instance;
    if (!level.ActiveBlocks.empty()) {
        // Read after the removals, so new blocks join on to the last one that stayed.
        level.zPosForNextBlock = level.LastBlockPosZ();
        level.zPosFarActivated = level.LastActiveBlockPosZ();
    }
    level.BlockGenYPosition = GroundAhead();
    float length = 0;
    // With a fixed sequence, or if nothing could be queued, length stays 0.
    if (!hasOrder) {
        BlockOrder order{.queue = scheduler, .stream = RandomIndex, .insert = insertAfterCurrent};
        if (auto first = BlockSpawner::QueueBlock(order, *SiteTemplate::Of(targetSite), 0)) length = first->GetLength();
    }
    level.ResetCheckPosDistanceCounter(length);
    level.SetSiteDistanceTimer(targetSite, length);
    level.BlockGenerationOnHoldUntil = LevelBlocks::NoHold;
    level.forceInstantiateLanePieces = heightChange < -0.1f;
    level.PowerupSpawnLimits.Reset(GameConstants::PlayerTransform->Position().z);
}

}  // namespace game
