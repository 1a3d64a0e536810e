#include "game/track/blocks/BlockPropsSpawnJob.h"

#include "game/track/blocks/SiteTemplateBatchLoader.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

BlockPropsSpawnJob::BlockPropsSpawnJob(std::shared_ptr<PlacedBlock>) {}

BlockPropsSpawnJob::~BlockPropsSpawnJob() {}

JobStatus BlockPropsSpawnJob::Run(FrameJobScheduler&) {
    return {};
}

}  // namespace game
