#include "game/track/blocks/RemoveOldBlocksJob.h"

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
        blocks.front()->DestroyBlock();
        blocks.erase(blocks.begin());
        if (!blocks.empty()) return JobStatus::CallAgain;
    }
    State = 0;
    return JobStatus::Done;
}

}  // namespace game
