// A job whose work is one function.
#pragma once

#include <functional>

#include "game/foundation/jobs/FrameJob.h"

namespace game {

class DelegateJob final : public FrameJob {
public:
    using Work = std::function<JobStatus(FrameJobScheduler&)>;
    explicit DelegateJob(Work run) : run(std::move(run)) {}
    JobStatus Run(FrameJobScheduler& scheduler) override { return run(scheduler); }

private:
    Work run;
};

}  // namespace game
