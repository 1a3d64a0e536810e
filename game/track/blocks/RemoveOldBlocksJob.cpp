#include "game/track/blocks/RemoveOldBlocksJob.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

JobStatus RemoveOldBlocksJob::Run(FrameJobScheduler&) {
    return {};
}

bool RemoveOldBlocksJob::HasBlockToRemove() {
    return {};
}

}  // namespace game
