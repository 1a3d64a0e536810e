/*
 * Drives coroutines from wait to wait. Start puts the routine into an entry, shared with its
 * handles, and takes it to its first wait; from then on Run passes over the entries in each
 * segment, asks IsReady whether a wait is over and lets Step resume the routine. A kill only marks
 * the entry. The locals are destroyed later by Release, at the end of the frame or with the
 * scheduler, but not while the routine runs.
 */
#include "engine/routine/Routine.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"

namespace engine {

struct RoutineHandle::Entry {
    std::optional<Routine> routine;  // none once its locals are destroyed
    std::string tag;
    Segment segment = Segment::Frame;
    Ref<Object> owner;
    // `owned` tells an owner that was destroyed from one that was never given, since `owner` is
    // none in both cases.
    bool owned = false, paused = false, ended = false, running = false;
    // Keeps a routine to one resume a frame, counting the stretch inside Start.
    int64_t frame = 0;                          // in which it last ran
    double waited = 0;                          // seconds of the present wait
    std::vector<std::weak_ptr<Entry>> waiters;  // for its end

    bool IsOver() const { return ended || (owned && !owner); }
};

bool RoutineHandle::IsRunning() const {
    return entry && !entry->IsOver();
}
void RoutineHandle::Kill() const {
    if (entry) entry->ended = true;
}
void RoutineHandle::Pause() const {
    if (entry) entry->paused = true;
}
void RoutineHandle::Resume() const {
    if (entry) entry->paused = false;
}

void Wait::await_suspend(Routine::Frame frame) const {
    // Copied into the promise, where IsReady and Step find it while the routine is suspended.
    frame.promise().wait = *this;
}

Wait NextFrame() {
    return {};
}
Wait Seconds(double seconds) {
    Wait wait;
    wait.kind = Wait::Kind::Seconds;
    wait.seconds = seconds;
    return wait;
}
Wait RealSeconds(double seconds) {
    Wait wait = Seconds(seconds);
    wait.kind = Wait::Kind::RealSeconds;
    return wait;
}
Wait Until(std::function<bool()> condition) {
    Wait wait;
    wait.kind = Wait::Kind::Condition;
    wait.condition = std::move(condition);
    return wait;
}
Wait Ended(const RoutineHandle& routine) {
    Wait wait;
    wait.kind = Wait::Kind::Routine;
    wait.routine = routine;
    return wait;
}

// ---------------------------------------------------------------------------------------------------- scheduler

namespace {

// In the order in which they were made.
std::vector<RoutineScheduler*>& Schedulers() {
    // Never freed, so a scheduler that is destroyed late in the program's end can still take
    // itself out.
    static auto* all = new std::vector<RoutineScheduler*>;
    return *all;
}

}  // namespace

RoutineScheduler& Routines() {
    static auto* shared = new RoutineScheduler;
    return *shared;
}

RoutineScheduler::RoutineScheduler() {
    Schedulers().push_back(this);
}

RoutineScheduler::~RoutineScheduler() {
    // Comes first, as Release takes only what is over.
    KillAll();
    Release();  // whoever holds a handle would keep their locals alive
    std::erase(Schedulers(), this);
}

RoutineHandle RoutineScheduler::Start(Routine routine, const RoutineOptions& options) {
    auto entry = std::make_shared<Entry>();
    entry->routine = std::move(routine);
    entry->tag = options.tag;
    entry->segment = options.segment;
    entry->owner = options.owner;
    entry->owned = options.owner != nullptr;
    // Listed before its first stretch, so that a KillAll from within that stretch reaches it too.
    entries.push_back(entry);
    Step(entry);
    RoutineHandle handle;
    handle.entry = std::move(entry);
    return handle;
}

void RoutineScheduler::Kill(std::string_view tag) {
    for (auto& entry : entries)
        if (entry->tag == tag) entry->ended = true;
}

void RoutineScheduler::KillAll() {
    for (auto& entry : entries) entry->ended = true;
}

// Takes a routine to its next wait. The caller holds the entry, so its frame outlives whatever it kills.
void RoutineScheduler::Step(const std::shared_ptr<Entry>& entry) {
    Routine::Frame frame = entry->routine->frame;
    entry->frame = Time::FrameCount();
    entry->waited = 0;
    entry->running = true;
    frame.resume();
    entry->running = false;
    if (!frame.done()) {
        // Only Ended sets a routine here. If that one is already over, nobody steps this entry
        // from there, and Run finds it ready in a later frame.
        if (Entry* other = frame.promise().wait.routine.entry.get()) other->waiters.push_back(entry);
        return;
    }
    entry->ended = true;
    if (frame.promise().failure) {
        try {
            std::rethrow_exception(frame.promise().failure);
        } catch (...) {
            Log::CurrentException(entry->tag.empty() ? "a routine" : fmt::format("a routine of {}", entry->tag));
        }
    }
    // Whoever waits for it loses no frame. Where that can't be, it goes on in the next one.
    for (const std::weak_ptr<Entry>& waiting : std::exchange(entry->waiters, {})) {
        std::shared_ptr<Entry> waiter = waiting.lock();
        if (waiter && !waiter->IsOver() && !waiter->paused && waiter->segment == entry->segment && waiter->frame != entry->frame)
            Step(waiter);
    }
}

bool RoutineScheduler::IsReady(Entry& entry) {
    const Wait& wait = entry.routine->frame.promise().wait;
    switch (wait.kind) {
        case Wait::Kind::Frame:
            return true;
        case Wait::Kind::Seconds:
            // Counting starts in the frame after the wait began. The allowance absorbs rounding:
            // ten steps of 0.1 add up to 0.9999999999999999 in doubles, and Seconds(1) would
            // otherwise cost an eleventh frame.
            return (entry.waited += Time::Delta()) >= wait.seconds - 1e-6;
        case Wait::Kind::RealSeconds:
            return (entry.waited += Time::UnscaledDelta()) >= wait.seconds - 1e-6;
        case Wait::Kind::Condition:
            return wait.condition();
        case Wait::Kind::Routine:
            return !wait.routine.IsRunning();
    }
    return true;
}

void RoutineScheduler::Run(Segment segment) {
    int64_t now = Time::FrameCount();
    // By index and with the size read anew, since a routine may start others and move the storage.
    // Those new ones carry this frame's number and are skipped.
    for (size_t i = 0; i < entries.size(); i++) {
        Entry& candidate = *entries[i];
        if (candidate.segment != segment || candidate.paused || candidate.frame == now || candidate.IsOver()) continue;
        std::shared_ptr<Entry> entry = entries[i];
        try {
            if (!IsReady(*entry)) continue;
        } catch (...) {
            Log::CurrentException("a routine's condition");
            // Left alive, it would throw again in each frame. Its waiters see it as not running
            // and go on through Run.
            entry->ended = true;
            continue;
        }
        Step(entry);
    }
}

// Destroys the locals of what has ended, except where a routine runs at this moment.
void RoutineScheduler::Release() {
    std::vector<std::shared_ptr<Entry>> over;
    std::erase_if(entries, [&](std::shared_ptr<Entry>& entry) {
        if (entry->running || !entry->IsOver()) return false;
        // Moved out before anything is destroyed: the destructor of a local may start routines
        // here and so change `entries`.
        over.push_back(std::move(entry));
        return true;
    });
    for (auto& entry : over) {
        entry->ended = true;
        // Frees the coroutine even if handles still hold the entry, also one that the routine
        // keeps to itself.
        entry->routine.reset();
    }
}

void RoutineScheduler::RunAll(Segment segment) {
    std::vector<RoutineScheduler*>& all = Schedulers();
    // By index, because a routine may make a new scheduler, which is added to this list.
    for (size_t i = 0; i < all.size(); i++) all[i]->Run(segment);
}

void RoutineScheduler::EndWith(const Component& component) {
    for (RoutineScheduler* scheduler : Schedulers())
        if (component.Type().IsPart(component, scheduler)) scheduler->KillAll();
}

void RoutineScheduler::JoinFrame() {
    World::WhenEnded(EndWith);
    Frame::Join(Phase::Routines, [] { RunAll(Segment::Frame); });
    Frame::Join(Phase::LateRoutines, [] { RunAll(Segment::Late); });
    Frame::Join(Phase::End, [] {
        std::vector<RoutineScheduler*>& all = Schedulers();
        for (size_t i = 0; i < all.size(); i++) all[i]->Release();
    });
}

}  // namespace engine
