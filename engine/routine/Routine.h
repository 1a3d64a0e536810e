// Routines: work that spans frames, written as a straight line.
//
//     Routine Darken(Ref<Image> image, float seconds) {
//         for (float t = 0; image && t < seconds; t += Time::Delta()) {
//             image->color.a = t / seconds;
//             co_await NextFrame();
//         }
//     }
//
//     RoutineHandle darkening = Routines().Start(Darken(image, 0.5f));
//
// The first stretch runs inside Start. After that a routine resumes at most once a frame, and never in the frame in
// which it was started. Arguments are taken by value, scene objects as Ref: after each wait they may be none.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

class Component;
class RoutineScheduler;

enum class Segment {
    Frame,  // after all OnUpdate, before animation
    Late,   // after all OnLateUpdate
};

// Points to a routine; reads as not running once that has ended or was killed. An empty one does nothing.
class RoutineHandle {
public:
    // From the start to the end or kill, also while paused.
    bool IsRunning() const;
    // The routine never resumes. One that runs at the moment goes on to its next wait and no further.
    void Kill() const;
    // A paused routine isn't resumed, and the seconds that it waits for stand still.
    void Pause() const;
    void Resume() const;

private:
    friend class RoutineScheduler;
    friend class Wait;
    struct Entry;
    std::shared_ptr<Entry> entry;
};

class Routine {
public:
    struct promise_type;
    using Frame = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : frame(std::exchange(other.frame, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(frame, other.frame);
        return *this;
    }
    ~Routine() {
        if (frame) frame.destroy();
    }

private:
    friend class RoutineScheduler;
    explicit Routine(Frame frame) : frame(frame) {}
    Frame frame;
};

// What a routine waits for. It holds no state of the wait, so one object may serve many waits. Every wait goes over
// at least one frame.
class Wait {
public:
    bool await_ready() const { return false; }
    void await_suspend(Routine::Frame frame) const;
    void await_resume() const {}

private:
    friend class RoutineScheduler;
    friend struct Routine::promise_type;
    friend Wait NextFrame();
    friend Wait Seconds(double);
    friend Wait RealSeconds(double);
    friend Wait Until(std::function<bool()>);
    friend Wait Ended(const RoutineHandle&);
    enum class Kind : uint8_t { Frame, Seconds, RealSeconds, Condition, Routine };

    Kind kind = Kind::Frame;
    double seconds = 0;
    RoutineHandle routine;
    std::function<bool()> condition;
};
Wait NextFrame();
Wait Seconds(double seconds);      // scaled time: stands still at time scale 0
Wait RealSeconds(double seconds);  // unscaled time
Wait Until(std::function<bool()> condition);
Wait Ended(const RoutineHandle& routine);  // however it ended

struct Routine::promise_type {
    Wait wait;
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }
};

struct RoutineOptions {
    // When this node or component is destroyed, the routine is killed. Switching it off changes nothing.
    Object* owner = nullptr;
    std::string_view tag = "";
    Segment segment = Segment::Frame;
};

// Any object may have a scheduler of its own, which ends with it; one inside a component ends with DestroyNow already.
// Main thread only.
class RoutineScheduler {
public:
    RoutineScheduler();
    ~RoutineScheduler();
    RoutineScheduler(const RoutineScheduler&) = delete;
    RoutineScheduler& operator=(const RoutineScheduler&) = delete;

    RoutineHandle Start(Routine routine, const RoutineOptions& options = {});
    void Kill(std::string_view tag);
    void KillAll();

    // Joins the frame's phases: routines of all schedulers run from then on.
    static void JoinFrame();
    // Takes each routine that is ready to its next wait, in the order of their starts.
    static void RunAll(Segment segment);

private:
    using Entry = RoutineHandle::Entry;
    void Run(Segment segment);
    static void Step(const std::shared_ptr<Entry>& entry);
    static bool IsReady(Entry& entry);
    static void EndWith(const Component& component);
    void Release();

    std::vector<std::shared_ptr<Entry>> entries;
};

// The shared scheduler.
RoutineScheduler& Routines();

}  // namespace engine
