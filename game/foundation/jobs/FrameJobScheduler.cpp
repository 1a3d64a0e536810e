/*
 * Works through a queue of jobs in slices under a time limit. RunFrame decides what a frame gets:
 * a pause, one step of a custom routine, or RunJobs, which calls RunCurrent in a loop. Finished
 * jobs stay in Jobs, before CurrentIndex, until the whole queue has run out.
 */
#include "game/foundation/jobs/FrameJobScheduler.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/ClassName.h"

namespace game {

namespace {

// RunCurrent calls this inside its catch block, where an exception from Describe would escape, so
// the error text stands in for the description.
std::string Description(const FrameJob& job) {
    try {
        return fmt::format("{} {}", ClassName(job), job.Describe());
    } catch (const std::exception& error) {
        return fmt::format("{} ({})", ClassName(job), error.what());
    }
}

}  // namespace

FrameJobScheduler::FrameJobScheduler() {
    Jobs.reserve(10);
    JobsAfterCurrent.reserve(5);
}

void FrameJobScheduler::AddJob(std::shared_ptr<FrameJob> job, bool afterCurrent) {
    if (DebugLog::IsLevelEnabled(DebugLevel::DLevel3))
        DebugLog::Log("FrameJobScheduler", DebugLevel::DLevel3, "Add job to queue after current {} {}",
                      afterCurrent ? "True" : "False", ClassName(*job));
    (afterCurrent ? JobsAfterCurrent : Jobs).push_back(std::move(job));
}

void FrameJobScheduler::RunFrame(float maxSeconds) {
    if (DisableTime > 0) {
        // At least 1 ms is taken off, so the pause runs out even while the frame delta is 0.
        DisableTime -= std::max(0.001f, Time::UnscaledDelta());
        return;
    }
    // JobsAfterCurrent is otherwise merged only when a job ends, so with an empty queue its jobs
    // would never start.
    if (Jobs.empty()) Jobs.swap(JobsAfterCurrent);

    TimeLimitCurrentFrame = Time::RealNow() + std::min(maxSeconds, 1.0f);
    if (CustomRoutines.empty()) return RunJobs();

    DebugLog::Log("FrameJobScheduler", DebugLevel::DLevel4, "Update custom routine {}", CustomRoutines.size() - 1);
    if (!CustomRoutines.back()()) CustomRoutines.pop_back();
}

void FrameJobScheduler::RunJobs() {
    do {
        IterCount++;
        if (Jobs.empty()) return;
        JobStatus status = RunCurrent();
        if (status == JobStatus::Done) {
            // Merged before the end test, so that followers of the last job still run. With A
            // running before B, adding X and Y gives A, X, Y, B, and the next index is that of X.
            Jobs.insert(Jobs.begin() + CurrentIndex + 1, JobsAfterCurrent.begin(), JobsAfterCurrent.end());
            JobsAfterCurrent.clear();
            if (++CurrentIndex == static_cast<int>(Jobs.size())) {
                CurrentIndex = 0;
                Jobs.clear();
                return;
            }
        } else if (status != JobStatus::CallAgain) {
            // CurrentIndex stays, so the next frame calls the same job again.
            return;
        }
    } while (CustomRoutines.empty() && DisableTime <= 0 && Time::RealNow() < TimeLimitCurrentFrame);
}

JobStatus FrameJobScheduler::RunCurrent() {
    RecursiveCount = RecursiveIntData = 0;
    // Refers to the job, not to its slot: Run may add jobs and make the vector reallocate.
    FrameJob& job = *Jobs[CurrentIndex];
    if (DebugLog::IsLevelEnabled(DebugLevel::DLevel4))
        DebugLog::Log("FrameJobScheduler", DebugLevel::DLevel4, "Update job index {} count {} {}", CurrentIndex, Jobs.size(),
                      Description(job));
    if (DebugJobsTakingLong >= 1) JobStopwatch.Restart();
    try {
        job.LastStatus = job.Run(*this);
    } catch (...) {
        engine::Log::CurrentException(Description(job));
        job.LastStatus = JobStatus::Done;
    }
    return job.LastStatus;
}

}  // namespace game
