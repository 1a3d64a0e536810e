#include "game/track/objects/LaneObjectGroupMemberJob.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

LaneObjectGroupMemberJob::LaneObjectGroupMemberJob(Block&, LaneObject&, int, std::shared_ptr<Template>) {}

JobStatus LaneObjectGroupMemberJob::Run(FrameJobScheduler&) {
    return {};
}

void LaneObjectGroupMemberJob::MirrorColliders(LaneObject&, const Vector3&) {}

}  // namespace game
