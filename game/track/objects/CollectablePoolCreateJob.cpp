#include "game/track/objects/CollectablePoolCreateJob.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

JobStatus CollectablePoolCreateJob::Run(FrameJobScheduler&) {
    return {};
}

}  // namespace game
