/*
 * Makes the Block node for a PlacedBlock and hands it the data that the following jobs work with.
 * If the block has left ActiveBlocks it makes nothing, and the later jobs find an empty
 * placed->Block and end without building.
 */
#include "game/track/blocks/BlockInstantiateJob.h"

#include "engine/scene/World.h"
#include "game/config/enums/BlockId.h"
#include "game/foundation/DebugLog.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/PlacedBlock.h"

namespace game {

JobStatus BlockInstantiateJob::Run(FrameJobScheduler&) {
    LevelController& level = *LevelController::instance;
    // It may have been given up since.
    if (std::ranges::find(level.ActiveBlocks, placed) == level.ActiveBlocks.end()) return JobStatus::Done;
    DebugLog::Log("BlockInstantiateJob", DebugLevel::DLevel3, "instantiateBlock {}", NameOf(placed->Template.BlockType));

    Node* node = level.BlockPrefab ? Instantiate(level.BlockPrefab, level.Level.Get()) : nullptr;
    auto* block = node ? node->Get<Block>() : nullptr;
    // This covers a missing prefab, a failed copy and a prefab without a Block. HasFailed tells
    // BlockFinishJob that the block is lost and not just given up.
    if (!block) {
        DebugLog::LogError(fmt::format("The block {} can't be made", NameOf(placed->Template.BlockIdentifier)));
        if (node) Destroy(node);
        placed->HasFailed = true;
        return JobStatus::Done;
    }
    // The jobs of a block draw from the Building stream. Seeding it with the block's own seed ties
    // its random choices to that seed and not to earlier draws.
    LevelRandom::randGens[RandomStream::Building].Seed(placed->seed);
    placed->Block = block;
    block->SetData(placed);
    block->AlternativeRoute = alternativeRoute;
    // A negative factor is also how BlockPiecesBuildJob knows that it must use the mirrored lane
    // parts.
    block->LaneObjectPosMult = placed->Mirrored ? -1 : 1;
    block->ReturnFromPool(*placed);
    return JobStatus::Done;
}

}  // namespace game
