#include "game/track/ways/JunctionResolveJob.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

JunctionResolveJob::JunctionResolveJob(std::shared_ptr<PlacedBlock>) {}

JobStatus JunctionResolveJob::Run(FrameJobScheduler&) {
    return {};
}

void JunctionResolveJob::DiscardBlock(Block&) {}

void JunctionResolveJob::ResolveAfterTurn(PlacedBlock&) {}

void JunctionResolveJob::ResolveAfterPassing(PlacedBlock&) {}

void JunctionResolveJob::EndTurn() {}

}  // namespace game
