#include "game/track/blocks/BlockPiecesBuildJob.h"

#include "game/track/blocks/SiteTemplateBatchLoader.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

BlockPiecesBuildJob::BlockPiecesBuildJob(std::shared_ptr<PlacedBlock>) {}

BlockPiecesBuildJob::~BlockPiecesBuildJob() {}

JobStatus BlockPiecesBuildJob::Run(FrameJobScheduler&) {
    return {};
}

void BlockPiecesBuildJob::RequestTemplates() {}

JobStatus BlockPiecesBuildJob::BuildLanes() {
    return {};
}

JobStatus BlockPiecesBuildJob::BuildTerrain() {
    return {};
}

bool BlockPiecesBuildJob::PlaceLanePart(Node*, int, Lane, float, float) {
    return {};
}

}  // namespace game
