// Runs frame jobs one after the other, for a limited time in each frame.
//
//     scheduler.AddJob(std::make_shared<PoolFillJob>(...));
//     scheduler.RunFrame(0.005f);  // in each frame
//
// The clock is read after each call of a job, so one call always happens. A job is dropped when it is done or has
// thrown; while one waits, those behind it wait too.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "game/foundation/jobs/FrameJob.h"
#include "game/foundation/tools/ProfilingStopwatch.h"

namespace game {

class FrameJobScheduler {
public:
    FrameJobScheduler();

    // At the end of the queue, or right behind the job that is running or waiting now.
    void AddJob(std::shared_ptr<FrameJob> job, bool afterCurrent = false);
    // At most 1 second.
    void RunFrame(float maxSeconds);
    // No job is queued, and none waits.
    bool IsIdle() const { return Jobs.empty() && JobsAfterCurrent.empty(); }

    // Scratch counters of the running job: 0 before each call.
    int RecursiveCount = 0;
    int RecursiveIntData = 0;

    float DisableTime = 0;  // seconds in which no job runs
    int IterCount = 0;      // calls and empty rounds so far; the owner sets it back
    // At 1 or more JobStopwatch is started anew for each call.
    int DebugJobsTakingLong = 0;
    ProfilingStopwatch JobStopwatch;

    // Each does one step a call and says whether there are more. While there are any, one step of the last one is all that a
    // frame does.
    std::vector<std::function<bool()>> CustomRoutines;

private:
    void RunJobs();
    JobStatus RunCurrent();

    double TimeLimitCurrentFrame = 0;
    int CurrentIndex = 0;  // the jobs before it are done
    std::vector<std::shared_ptr<FrameJob>> Jobs;
    std::vector<std::shared_ptr<FrameJob>> JobsAfterCurrent;
};

}  // namespace game
