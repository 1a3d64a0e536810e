/*
 * Checks the order in which the scheduler runs its jobs and what makes it stop for a frame. The
 * jobs write their letter to a shared trace, so the text that Frame returns shows what ran in that
 * frame and in which order: "abb" means a once and b twice. A job can answer from a list or act on
 * the scheduler during its run. Further tests cover exceptions, a pause of the scheduler and
 * routines that hold back the queue.
 */
#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/jobs/FrameJobScheduler.h"

namespace game {
namespace {

// Answers in turn with the given words, then with Done, and notes its calls.
struct TalkingJob : FrameJob {
    TalkingJob(std::string& trace, char name, std::vector<JobStatus> answers = {},
               std::function<void(FrameJobScheduler&)> act = {})
        : trace(trace), name(name), answers(std::move(answers)), act(std::move(act)) {}
    JobStatus Run(FrameJobScheduler& scheduler) override {
        trace += name;
        if (act) act(scheduler);
        // Counts the calls so far and so picks the answer for this one. It comes after act, so an
        // exception there leaves the count as it was.
        size_t call = static_cast<size_t>(Index++);
        return call < answers.size() ? answers[call] : JobStatus::Done;
    }
    std::string& trace;
    char name;
    std::vector<JobStatus> answers;
    std::function<void(FrameJobScheduler&)> act;
};

struct FrameJobs : testing::Test {
    FrameJobs() { DebugLog::SetEnabledLevels(DebugLevel::DLevel1); }
    // Declared before the scheduler, so it outlives the jobs that are still queued and hold a
    // reference to it.
    std::string trace;
    FrameJobScheduler scheduler;

    template <class... Rest>
    std::shared_ptr<FrameJob> Job(char name, Rest&&... rest) {
        return std::make_shared<TalkingJob>(trace, name, std::forward<Rest>(rest)...);
    }
    // What runs in the next frame.
    std::string Frame(float budget = 1) {
        // Cleared first, so the result holds this frame alone.
        trace.clear();
        scheduler.RunFrame(budget);
        return trace;
    }
};

TEST_F(FrameJobs, RunInOrderUntilOneWaits) {
    using enum JobStatus;
    scheduler.AddJob(Job('a'));
    // CallAgain repeats b within the frame, hence "abb". AsyncLoad, YieldFrame and InQueue each
    // end the frame with b still in front. Its fifth call answers Done, and c follows in that same
    // frame.
    scheduler.AddJob(Job('b', std::vector{CallAgain, AsyncLoad, YieldFrame, InQueue}));
    scheduler.AddJob(Job('c'));
    EXPECT_EQ(Frame(), "abb");
    EXPECT_FALSE(scheduler.IsIdle());
    EXPECT_EQ(Frame(), "b");
    EXPECT_EQ(Frame(), "b");
    EXPECT_EQ(Frame(), "bc");
    EXPECT_TRUE(scheduler.IsIdle());
    EXPECT_EQ(Frame(), "");
}

TEST_F(FrameJobs, StopWhenTheTimeIsUp) {
    for (char name : {'a', 'b', 'c'}) scheduler.AddJob(Job(name));
    // The time is checked after a job, not before: with a budget of zero or less one job still
    // runs, so the queue can't stall.
    EXPECT_EQ(Frame(0), "a");
    EXPECT_EQ(Frame(-1), "b");
    EXPECT_EQ(Frame(0), "c");
    EXPECT_TRUE(scheduler.IsIdle());
}

TEST_F(FrameJobs, MayFollowTheCurrentOne) {
    using enum JobStatus;
    scheduler.AddJob(Job('a', std::vector<JobStatus>{}, [&](FrameJobScheduler& running) {
        // Jobs added with true go right behind the current one and keep their order, so x and y
        // come before b. The job z, added without it, goes to the end.
        running.AddJob(Job('x'), true);
        running.AddJob(Job('y'), true);
        running.AddJob(Job('z'));
    }));
    scheduler.AddJob(Job('b', std::vector{InQueue}));
    EXPECT_EQ(Frame(), "axyb");
    scheduler.AddJob(Job('c'), true);  // behind b, which waits
    EXPECT_EQ(Frame(), "bcz");

    // With an empty queue there is no current job to follow, and the new one must not get lost.
    scheduler.AddJob(Job('d'), true);
    EXPECT_FALSE(scheduler.IsIdle());
    EXPECT_EQ(Frame(), "d");
}

TEST_F(FrameJobs, AreDoneWhenTheyThrow) {
    // A job that throws counts as done. If it stayed in front, it would throw again in each frame
    // and b would never run.
    auto failing = Job('a', std::vector<JobStatus>{}, [](FrameJobScheduler&) { throw std::runtime_error("no wood"); });
    scheduler.AddJob(failing);
    scheduler.AddJob(Job('b'));
    engine::LogCapture log;
    EXPECT_EQ(Frame(), "ab");
    EXPECT_TRUE(failing->IsDone());
    EXPECT_EQ(log.Text(), "TalkingJob State(0, 0): std::runtime_error: no wood\n");
}

TEST_F(FrameJobs, GoOnWhenOneCannotDescribeItself) {
    // Throws when it is run and again when the scheduler wants to describe it for the log.
    struct Silent : FrameJob {
        JobStatus Run(FrameJobScheduler&) override { throw std::runtime_error("no wood"); }
        std::string Describe() const override { throw std::runtime_error("no words"); }
    };
    DebugLog::SetEnabledLevels(DebugLevel::DLevel4);
    scheduler.AddJob(std::make_shared<Silent>());
    scheduler.AddJob(Job('b'));
    engine::LogCapture log;
    EXPECT_EQ(Frame(), "b");
    // The text of the second exception takes the place of the description, so the log still names
    // the type, and the job's own error is written once.
    EXPECT_EQ(log.Count("Silent (no words)"), 2);
    EXPECT_EQ(log.Count("no wood"), 1);
}

TEST_F(FrameJobs, RestWhileDisabled) {
    // The pause set by a takes effect at once: b doesn't run, though the frame has time left.
    scheduler.AddJob(Job('a', std::vector<JobStatus>{}, [](FrameJobScheduler& running) { running.DisableTime = 0.05f; }));
    scheduler.AddJob(Job('b'));
    EXPECT_EQ(Frame(), "a");
    // Frames of 0.03 take 0.05 down to 0.02 and then below zero; b runs in the frame after that.
    engine::Time::Advance(0.03f);
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(Frame(), "b");
    engine::Time::Reset();
    // Here the clock is not advanced, yet two idle frames use up the pause, so it also ends while
    // time stands still.
    scheduler.DisableTime = 0.0015f;
    scheduler.AddJob(Job('c'));
    EXPECT_EQ(Frame() + Frame(), "");
    EXPECT_EQ(Frame(), "c");
}

TEST_F(FrameJobs, WaitForCustomRoutines) {
    int steps = 0;
    scheduler.AddJob(Job('a'));
    // A routine returns true as long as it wants to go on. The second call returns false, but that
    // frame still runs no job. It is not called again, so steps stays at 2.
    scheduler.CustomRoutines.push_back([&] { return ++steps < 2; });
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(Frame(), "a");
    EXPECT_EQ(steps, 2);
}

}  // namespace
}  // namespace game
