#include "game/track/blocks/BlockInstantiateJob.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

JobStatus BlockInstantiateJob::Run(FrameJobScheduler&) {
    return {};
}

}  // namespace game
