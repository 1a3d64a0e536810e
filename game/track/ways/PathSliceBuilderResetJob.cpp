/*
 * Sets the path grid, if there is one, to the ground height of the fog's site at Z 0, enables it
 * and hands over the Z to follow.
 */
#include "game/track/ways/PathSliceBuilderResetJob.h"

#include "game/track/LevelController.h"
#include "game/track/grid/PathSliceBuilder.h"
#include "game/track/sites/SiteTemplate.h"

namespace game {

JobStatus PathSliceBuilderResetJob::Run(FrameJobScheduler&) {
    LevelController& level = *LevelController::instance;
    if (PathSliceBuilder* grid = PathSliceBuilder::Instance.Get()) {
        grid->ResetToNewYHeightAndZPos(level.SiteTemplateForFog->GroundY(), 0);
        grid->SetEnabled(true);
        grid->DelaySeconds = std::numeric_limits<float>::infinity();
        level.CheckEnablePathSliceBuilder();
        grid->FollowTargetZOverride = followTargetZOverride;
    }
    // Also set when there is no grid to reset.
    Done = true;
    return JobStatus::Done;
}

}  // namespace game
