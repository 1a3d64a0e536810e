#include "game/track/ways/SiteChangeJob.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

SiteChangeJob::SiteChangeJob(SiteId targetSite, bool endOfRoad, float heightChange, BlockType exitBlockType,
                             bool insertAfterCurrent)
    : targetSite(targetSite),
      endOfRoad(endOfRoad),
      heightChange(heightChange),
      exitBlockType(exitBlockType),
      insertAfterCurrent(insertAfterCurrent) {}

SiteChangeJob::~SiteChangeJob() {}

JobStatus SiteChangeJob::Run(FrameJobScheduler&) {
    return {};
}

bool SiteChangeJob::CarriesOver() const {
    return {};
}

void SiteChangeJob::FindPassedTransition() {}

void SiteChangeJob::RemoveBlock(int) {}

void SiteChangeJob::BeginTargetSite(FrameJobScheduler&) {}

}  // namespace game
