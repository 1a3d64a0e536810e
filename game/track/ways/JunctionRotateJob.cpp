#include "game/track/ways/JunctionRotateJob.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

JobStatus JunctionRotateJob::Run(FrameJobScheduler&) {
    return {};
}

void JunctionRotateJob::Begin() {}

void JunctionRotateJob::TurnBlocks(const Quaternion&) {}

}  // namespace game
