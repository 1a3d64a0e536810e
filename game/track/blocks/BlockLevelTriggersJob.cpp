#include "game/track/blocks/BlockLevelTriggersJob.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

JobStatus BlockLevelTriggersJob::Run(FrameJobScheduler&) {
    return {};
}

}  // namespace game
