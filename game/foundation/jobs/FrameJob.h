// A piece of long work that is done in slices, so that no frame stalls.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/Enum.h"

namespace game {

class FrameJobScheduler;

// What a job says after each slice. Done ends it, CallAgain goes on at once; all others mean: go on in the next frame.
ENGINE_ENUM(JobStatus, uint8_t, InQueue, Done, CallAgain, AsyncLoad, YieldFrame)

class FrameJob : public std::enable_shared_from_this<FrameJob> {
public:
    virtual ~FrameJob() = default;

    // Does one slice. The scheduler takes further jobs and lends its counters.
    virtual JobStatus Run(FrameJobScheduler& scheduler) = 0;
    // For the log.
    virtual std::string Describe() const;

    // Which of the level's random generators the job draws from. Gives the job, so that it can be added at once.
    std::shared_ptr<FrameJob> SetRandomIndex(uint8_t index);
    bool IsDone() const { return LastStatus == JobStatus::Done; }

    // For the job's own use: a counter and a step.
    int16_t Index = 0;
    uint8_t State = 0;
    uint8_t RandomIndex = 0;
    JobStatus LastStatus = JobStatus::InQueue;  // written by the scheduler
};

}  // namespace game
