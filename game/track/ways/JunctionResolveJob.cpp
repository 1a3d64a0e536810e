/*
 * Sorts the active blocks into kept and discarded ones once a junction has been decided, one block
 * per call. With taken set, the blocks of that junction's branch become the default route and the
 * others go; without it, only the unused side branches go. After a turn, EndTurn then lets block
 * generation go on.
 */
#include "game/track/ways/JunctionResolveJob.h"

#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/PlacedBlock.h"

namespace game {

JobStatus JunctionResolveJob::Run(FrameJobScheduler&) {
    LevelController& level = *LevelController::instance;
    // Index is still 0 only before the first block, so the limits are reset once.
    if (taken && Index == 0) level.PowerupSpawnLimits.Reset(GameConstants::PlayerTransform->Position().z);
    if (Index < static_cast<int>(level.ActiveBlocks.size())) {
        PlacedBlock& placed = *level.ActiveBlocks[Index++];
        if (placed.IsActivated() && taken) ResolveAfterTurn(placed);
        if (placed.IsActivated() && !taken && placed.Block->AlternativeRoute && !placed.MyJunction) DiscardBlock(*placed.Block);
        return JobStatus::CallAgain;
    }
    if (taken) EndTurn();
    return JobStatus::Done;
}

void JunctionResolveJob::ResolveAfterTurn(PlacedBlock& placed) const {
    Block& block = *placed.Block;
    bool isOfJunction = block.AlternativeRoute && placed.MyJunctionRoot == taken;
    bool liesAhead = block.node->Forward().z > 0.4f;
    // A junction is kept even though it no longer faces ahead.
    if (!isOfJunction || (!liesAhead && !placed.MyJunction)) return DiscardBlock(block);
    // The junction stays below the branch, which is the track now.
    Vector3 place = block.node->LocalPosition() - Vector3(0, PlacedBlock::BranchLift, 0);
    if (liesAhead) {
        place.x = 0;
        block.node->SetLocalRotation(NoRotation);
    }
    block.node->SetLocalPosition(place);
    block.SetAsDefaultRoute();
    // Position does not follow the node by itself and is brought up to date here.
    placed.Position = block.node->Position();
}

void JunctionResolveJob::DiscardBlock(Block& block) {
    if (block.MyStatus > BlockStatus::Active) return;
    block.ReturnCollectablesToPool(false);
    block.node->SetActive(false);
    bool isOfSite = block.Design().Site == LevelController::instance->CurrentSite();
    block.MyStatus = isOfSite ? BlockStatus::ToBePooled : BlockStatus::ToBeDestoyed;
}

void JunctionResolveJob::EndTurn() {
    LevelController& level = *LevelController::instance;
    level.RotatingWithJunction = false;
    if (auto* runner = level.MainCharacterController.Get()) {
        runner->ActiveController->CollidedOnThisFrame = 0;
        runner->BasicRunner->CollidedOnThisFrame = 0;
        runner->BasicRunner->CollectsAnyway = false;
    }
    // With the next block at 120 and the runner at 95.6, a length of 25 is queued already and goes
    // to both counters.
    float queuedLength = level.zPosForNextBlock - std::floor(GameConstants::PlayerTransform->Position().z);
    level.SetSiteDistanceTimer(level.CurrentSite(), queuedLength);
    level.ResetCheckPosDistanceCounter(queuedLength);
    level.BlockGenerationOnHoldUntil = LevelBlocks::NoHold;
    level.CheckEnergyCheckpointMissed();
}

}  // namespace game
