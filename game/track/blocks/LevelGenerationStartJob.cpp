#include "game/track/blocks/LevelGenerationStartJob.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

JobStatus LevelGenerationStartJob::Run(FrameJobScheduler&) {
    return {};
}

}  // namespace game
