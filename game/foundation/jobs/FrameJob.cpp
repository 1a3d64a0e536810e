/*
 * Holds the default log text and the chainable setter of jobs.
 */
#include "game/foundation/jobs/FrameJob.h"

#include <fmt/format.h>

namespace game {

std::string FrameJob::Describe() const {
    return fmt::format("State({}, {})", State, Index);
}

// The job must already be owned by a shared_ptr, or shared_from_this throws.
std::shared_ptr<FrameJob> FrameJob::SetRandomIndex(uint8_t index) {
    RandomIndex = index;
    return shared_from_this();
}

}  // namespace game
