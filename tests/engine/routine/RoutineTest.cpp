/*
 * Runs coroutines on the scheduler and compares a trace of what they wrote with what the frames
 * should have brought. Start runs a routine at once up to its first wait; from then on RunFrames
 * resumes it when its wait is over. The routines write into a string of the fixture, mostly digits
 * or the number of the frame, and a local object adds "~" when a routine's frame is destroyed. The
 * coroutine lambdas capture nothing and take parameters instead, because a coroutine keeps its
 * parameters but not the captures of its lambda.
 */
#include "engine/routine/Routine.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "tests/engine/scene/SceneTest.h"

namespace engine {
namespace {

class RoutineTest : public SceneTest {
protected:
    RoutineTest() { RoutineScheduler::JoinFrame(); }
    // Routines left over hold references to the trace and may write to it as they end, so they
    // must go before the members do.
    ~RoutineTest() override { Routines().KillAll(); }

    std::string trace;
    // Empties the trace, so the next check sees just what was added since.
    std::string Take() { return std::exchange(trace, ""); }

    // Notes its end, however that comes.
    struct Locals {
        std::string& trace;
        ~Locals() { trace += "~"; }
    };
};

// The first digit is written inside Start, each further one a frame later. As a wait follows the
// last digit too, a count of 2 ends in the second frame after its start. The string has to outlive
// the routine.
Routine Count(std::string& trace, int count) {
    for (int i = 0; i < count; i++) {
        trace += std::to_string(i);
        co_await NextFrame();
    }
}

// The wait is taken by value, so the routine has a copy of its own to use again in each turn.
Routine AfterEach(std::string& trace, Wait wait, int times) {
    for (int i = 0; i < times; i++) {
        co_await wait;
        trace += fmt::format("{} ", Time::FrameCount());
    }
}

struct Starter : Component {
    std::string* trace = nullptr;
    void OnUpdate() override {
        Routines().Start(Count(*trace, 2));
        // Switched off after its first update, so one routine is started and no more.
        SetEnabled(false);
    }
    void OnLateUpdate() override {}
};

Routine Nested(std::string& trace) {
    co_await Ended(Routines().Start(Count(trace, 2)));
    trace += "e";
}

TEST_F(RoutineTest, ResumeInLaterFramesOnly) {
    Node::Make("Starter")->Add<Starter>()->trace = &trace;
    RunFrames();
    // Started during the updates of this frame, it is not resumed in the same frame, or "01" would
    // stand here.
    EXPECT_EQ(Take(), "0");
    RunFrames();
    EXPECT_EQ(Take(), "1");
    Routines().Start(Nested(trace));
    EXPECT_EQ(Take(), "0");
    RunFrames();
    EXPECT_EQ(Take(), "1");
    RunFrames();
    EXPECT_EQ(Take(), "e") << "no frame is lost between a routine's end and whoever waits for it";
}

TEST_F(RoutineTest, WaitsFollowTheirTime) {
    RunFrames();
    Routines().Start(AfterEach(trace, Seconds(0.5), 3));
    RunFrames(20, 0.25f);
    // Started after frame 1 with frames of 0.25 seconds, half a second is over in every second
    // frame: 3, 5 and 7.
    EXPECT_EQ(Take(), "3 5 7 ");

    Time::SetScale(0);
    RunFrames();
    int64_t now = Time::FrameCount();
    Routines().Start(AfterEach(trace, Seconds(0), 1));
    Routines().Start(AfterEach(trace, Seconds(1), 1));
    Routines().Start(AfterEach(trace, RealSeconds(1), 1));
    RunFrames(20, 0.25f);
    // With time standing still, a wait of 0 ends in the next frame, one of a second never does,
    // and one in real time ends after four frames of 0.25 seconds.
    EXPECT_EQ(Take(), fmt::format("{} {} ", now + 1, now + 4));
}

TEST_F(RoutineTest, SegmentsRunInTheirPlaceOfTheFrame) {
    struct Late : Component {
        std::string* trace = nullptr;
        void OnUpdate() override { *trace += "u"; }
        void OnLateUpdate() override { *trace += "l"; }
    };
    Node::Make("Late")->Add<Late>()->trace = &trace;
    auto note = [](std::string& trace, std::string text) -> Routine {
        co_await NextFrame();
        trace += text;
    };
    Routines().Start(note(trace, "L"), {.segment = Segment::Late});
    Routines().Start(note(trace, "F"));
    RunFrames();
    // Updates come first, then ordinary routines, then late updates, then late routines, though
    // the late routine was started first.
    EXPECT_EQ(Take(), "uFlL");
}

TEST_F(RoutineTest, AKillTakesEffectAtTheNextWait) {
    RoutineHandle self;
    // The handle is taken by reference because it is assigned after Start has returned, when the
    // routine has already run to its first wait.
    auto killItself = [](std::string& trace, RoutineHandle& self) -> Routine {
        Locals locals{trace};
        co_await NextFrame();
        self.Kill();
        // The handle tells the end at once, while the code runs on to its next wait; there the
        // locals are destroyed, hence "k~".
        EXPECT_FALSE(self.IsRunning());
        trace += "k";
        co_await NextFrame();
        trace += "never";
    };
    self = Routines().Start(killItself(trace, self));
    EXPECT_TRUE(self.IsRunning());
    RunFrames(3);
    EXPECT_EQ(Take(), "k~");

    auto killAll = [](std::string& trace) -> Routine {
        co_await NextFrame();
        // This ends the calling routine too, but not the one started after it, which counts to the
        // end.
        Routines().KillAll();
        Routines().Start(Count(trace, 3));
    };
    RoutineHandle old = Routines().Start(AfterEach(trace, NextFrame(), 9));
    Routines().Start(killAll(trace));
    RunFrames(5);
    EXPECT_FALSE(old.IsRunning());
    // Started earlier, the old routine is resumed before the kill and writes the frame's number,
    // one digit and a space, which the 2 skips.
    EXPECT_EQ(Take().substr(2), "012") << "the first was resumed once before the kill";
}

TEST_F(RoutineTest, WaitersGoOnHoweverTheOtherEnds) {
    auto fail = []() -> Routine {
        co_await NextFrame();
        throw std::runtime_error("lost");
    };
    auto wait = [](std::string& trace, RoutineHandle other) -> Routine {
        co_await Ended(other);
        trace += "w";
    };
    LogCapture log;
    RoutineHandle killed = Routines().Start(Count(trace, 99));
    Routines().Start(wait(trace, killed));
    Routines().Start(wait(trace, Routines().Start(fail())));
    // A count of 0 is over when Start returns, and the empty handle below never had a routine.
    // Waiting for either must not last forever.
    Routines().Start(wait(trace, Routines().Start(Count(trace, 0))));
    Routines().Start(wait(trace, {}));
    // Drops what was written so far. Four "w" are still to come, so even those with nothing to
    // wait for go on in a later frame and not at once.
    Take();
    killed.Kill();
    RunFrames(3);
    EXPECT_EQ(Take(), "wwww");
    EXPECT_EQ(log.Count("lost"), 1);
}

TEST_F(RoutineTest, PauseKeepsTheRestOfAWait) {
    RoutineHandle handle = Routines().Start(AfterEach(trace, Seconds(1), 1));
    RunFrames(2, 0.25f);
    handle.Pause();
    RunFrames(20, 0.25f);
    EXPECT_TRUE(handle.IsRunning());
    handle.Resume();
    RunFrames(1, 0.25f);
    EXPECT_EQ(Take(), "");
    RunFrames(1, 0.25f);
    // A second takes four frames: two before the pause and two after it. The 20 in between don't
    // count, so it ends in frame 2 + 20 + 2 = 24.
    EXPECT_EQ(Take(), "24 ");
}

TEST_F(RoutineTest, EndWithTheirOwner) {
    auto hold = [](std::string& trace, Ref<Node> destroyed) -> Routine {
        Locals locals{trace};
        co_await NextFrame();
        // Destroys the routine's own owner in the last case and gets null in the others. The
        // routine is running here, so it still writes "on" before it ends at the next wait.
        DestroyNow(destroyed.Get());
        trace += "on";
        co_await NextFrame();
        trace += "never";
    };
    struct Case {
        const char* name;
        bool fromWithin, atOnce;
    };
    for (auto [name, fromWithin, atOnce] :
         {Case{"Destroy", false, false}, {"DestroyNow", false, true}, {"its own routine", true, true}}) {
        SCOPED_TRACE(name);
        Node* owner = Node::Make("Owner");
        RoutineHandle handle = Routines().Start(hold(trace, fromWithin ? owner : nullptr), {.owner = owner});
        if (!fromWithin) atOnce ? DestroyNow(owner) : Destroy(owner);
        // Only DestroyNow from outside ends the routine at once. Destroy leaves the owner to the
        // end of the frame, so the routine is resumed once more.
        EXPECT_EQ(handle.IsRunning(), fromWithin || !atOnce);
        RunFrames(2);
        EXPECT_FALSE(handle.IsRunning());
        EXPECT_EQ(Take(), fromWithin || !atOnce ? "on~" : "~");
    }
}

TEST_F(RoutineTest, EndWithTheirScheduler) {
    auto hold = [](std::string& trace) -> Routine {
        Locals locals{trace};
        co_await NextFrame();
    };
    auto own = std::make_unique<RoutineScheduler>();
    RoutineHandle handle = own->Start(hold(trace));
    // The routine waits at this point, so its locals are destroyed along with the scheduler. The
    // handle outlives both and can still be asked.
    own = nullptr;
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_EQ(Take(), "~");
}

TEST_F(RoutineTest, EndWithTheComponentThatHoldsTheirScheduler) {
    struct Part {
        RoutineScheduler scheduler;
    };
    struct Runner : Component, Part {
        RoutineHandle first, second;
        void Run(std::string& trace) {
            first = scheduler.Start(Count(trace, 9));
            second = scheduler.Start(Count(trace, 9));
        }
        void OnUpdate() override { DestroyNow(node); }
    };
    struct {
        const char* name;
        std::function<void(Runner*)> end;
    } cases[] = {{"node", [](Runner* runner) { DestroyNow(runner->node); }},
                 {"component", [](Runner* runner) { DestroyNow(runner); }},
                 {"in its own hook", [](Runner*) { RunFrames(); }}};
    for (auto& [name, end] : cases) {
        SCOPED_TRACE(name);
        auto* runner = Node::Make("Runner")->Add<Runner>();
        runner->Run(trace);
        // Copied, since the runner that holds it is about to be destroyed.
        RoutineHandle first = runner->first;
        // Both routines write their "0" at the start. One that survived its scheduler would add a
        // "1" in the next frame.
        EXPECT_EQ(Take(), "00");
        end(runner);
        EXPECT_FALSE(first.IsRunning());
        RunFrames();
        EXPECT_EQ(Take(), "");
    }
}

}  // namespace
}  // namespace engine
