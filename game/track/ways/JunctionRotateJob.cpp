/*
 * Swings the track round a pivot so that the branch taken at a junction lies straight ahead. Run
 * waits until the blocks are activated, Begin notes the blocks relative to the pivot, TurnBlocks
 * moves them frame by frame, and End stores their new positions and queues JunctionResolveJob to
 * sort them out.
 */
#include "game/track/ways/JunctionRotateJob.h"

#include "engine/core/Time.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/MovementController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/BlockJunction.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/grid/PathSliceBuilder.h"
#include "game/track/sites/SiteTemplate.h"
#include "game/track/ways/JunctionResolveJob.h"

namespace game {

JunctionRotateJob::JunctionRotateJob(GlobalType junctionType, const PlacedBlock& junctionBlock, SiteId targetSite)
    : junctionType(junctionType),
      junction(junctionBlock.MyJunction),
      junctionSite(junctionBlock.Template.Site),
      targetSite(targetSite) {}

JobStatus JunctionRotateJob::Run(FrameJobScheduler& scheduler) {
    if (State == 0) {
        if (!LevelController::instance->AllBlocksActivated()) return WaitForBlocks(scheduler);
        Begin();
        State = 1;
    }
    if (elapsed < duration) {
        elapsed += Time::Delta();
        // The last frame may overshoot duration; the cap keeps the turn from going past its
        // target.
        TurnBlocks(std::min(1.0f, elapsed / duration));
        return JobStatus::YieldFrame;
    }
    End(scheduler);
    return JobStatus::Done;
}

// Blocks whose jobs stand behind this one are built first.
JobStatus JunctionRotateJob::WaitForBlocks(FrameJobScheduler& scheduler) {
    // The first call lets a frame pass; the next ends this job and queues a copy, which starts
    // over with State still 0.
    if (Index++ == 0) return JobStatus::YieldFrame;
    auto next = std::make_shared<JunctionRotateJob>(*this);
    next->Index = 0;
    scheduler.AddJob(next);
    return JobStatus::Done;
}

void JunctionRotateJob::Begin() {
    LevelController& level = *LevelController::instance;
    Vector3 offset = SiteTemplate::Of(junctionSite)->BlockOffsetAfterJunction;
    if (SiteTemplate* target = SiteTemplate::Of(targetSite)) level.ChangeCurrentSiteTemplate(*target);

    bool toTheRight = junctionType == GlobalType::Junction_Right;
    TrackDirection direction = toTheRight ? TrackDirection::Right : TrackDirection::Left;
    const JunctionRoute* route = junction ? junction->Find(direction) : nullptr;
    // Then no blocks are noted and none turn, yet End still runs and queues the resolve job.
    if (!route) return;
    level.BlockGenYPosition = route->BlockGenY;
    level.zPosForNextBlock = level.zPosFarActivated = junction->GetEndZ(direction);
    // The turn undoes the branch's angle: one leaving at 90 is turned by -90.
    targetRotation = FromAngles({0, -route->DirectionAngle, 0});
    if (auto* mode = level.MainCharacterController ? level.MainCharacterController->ActiveController.Get() : nullptr) {
        // An offset of 6 at speed 12 gives half a second; with speed 0 the preset duration stays.
        if (mode->BaseMovementSpeed() > 0) duration = offset.x / mode->BaseMovementSpeed();
        // At a fork he may come from another lane: the camera goes along.
        const Lane lane = toTheRight ? Lane::Right : Lane::Left;
        mode->WarpToLane(lane, duration / 2);
        mode->FollowToLane(lane);
    }

    Vector3 pivot{toTheRight ? offset.x : -offset.x, LevelController::CurrentGroundY, route->StartingZPos - offset.z};
    // Unrotated at the start, so a plain subtraction gives a block's position relative to it.
    level.JunctionRotator->SetPlace(pivot, NoRotation);
    for (const auto& placed : level.ActiveBlocks)
        if (placed->Block) blocks.push_back({placed, placed->Block->node->Position() - pivot, placed->Block->node->Rotation()});
}

void JunctionRotateJob::TurnBlocks(float share) {
    LevelController& level = *LevelController::instance;
    Node& pivot = *level.JunctionRotator;
    // Worked out from the noted start, not from the last frame, so rounding does not add up.
    pivot.SetRotation(Slerp(NoRotation, targetRotation, share));
    for (const TurningBlock& block : blocks)
        if (block.placed->Block)
            block.placed->Block->node->SetPlace(pivot.PointToWorld(block.position), pivot.Rotation() * block.rotation);
    level.RotateAllCollectables();
}

void JunctionRotateJob::End(FrameJobScheduler& scheduler) {
    LevelController& level = *LevelController::instance;
    TurnBlocks(1);
    for (const TurningBlock& block : blocks)
        if (block.placed->Block) block.placed->Position = block.placed->Block->node->Position();
    level.JunctionRotator->SetPlace(Vector3(0), NoRotation);
    if (PathSliceBuilder::Instance) PathSliceBuilder::Instance->ResetToNewYHeight(LevelController::CurrentGroundY);
    if (level.MainCharacterController) level.MainCharacterController->Continue();
    // Queued after the turn, since the resolve job judges a block by the direction it now faces.
    scheduler.AddJob(std::make_shared<JunctionResolveJob>(junction)->SetRandomIndex(RandomIndex));
}

}  // namespace game
