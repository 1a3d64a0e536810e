#include "game/track/ways/PathSliceBuilderResetJob.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

JobStatus PathSliceBuilderResetJob::Run(FrameJobScheduler&) {
    return {};
}

}  // namespace game
