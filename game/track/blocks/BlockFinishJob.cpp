#include "game/track/blocks/BlockFinishJob.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

JobStatus BlockFinishJob::Run(FrameJobScheduler&) {
    return {};
}

void BlockFinishJob::RandomizeLaneObjectLanes(Block&) const {}

void BlockFinishJob::HoldBehindTransition(const Block&) const {}

void BlockFinishJob::OpenPortal(Block&, FrameJobScheduler&) {}

}  // namespace game
