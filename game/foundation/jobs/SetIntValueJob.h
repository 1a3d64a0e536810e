// Writes a number when its turn comes.
#pragma once

#include <memory>

#include "game/foundation/jobs/FrameJob.h"
#include "game/foundation/tools/IntRef.h"

namespace game {

// As the queue runs in order, the write shows whoever shares the IntRef that the jobs ahead have
// ended.
class SetIntValueJob final : public FrameJob {
public:
    // `holder` must not be null.
    SetIntValueJob(std::shared_ptr<IntRef> holder, int value) : holder(std::move(holder)), value(value) {}
    JobStatus Run(FrameJobScheduler&) override {
        holder->Value = value;
        return JobStatus::Done;
    }

private:
    std::shared_ptr<IntRef> holder;
    int value;
};

}  // namespace game
