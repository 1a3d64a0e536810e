/*
 * Runs work on named threads and on a pool whose threads start with the first work given to it. A
 * Thread shares its State with the running thread and a global list, so its end can still be
 * waited for after the owner has let go. Pool work passes through one queue under one lock; work
 * with a `done` also leaves an entry in a map, which Finish empties and runs. Stop joins the pool,
 * drops what still waits there, then gives all other threads one common time limit.
 */
#include "engine/platform/Workers.h"

#include <pthread.h>

#include <chrono>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/core/Log.h"
#include "engine/platform/ManualEvent.h"

namespace engine {

constexpr double LeaveBehindAfter = 2;  // seconds

struct Thread::State {
    std::thread thread;
    ManualEvent ended;
    bool isAlone = false;  // nobody else will join it

    // All that have not ended, and those that are alone. Never freed: a thread that is left behind may still start
    // others while the program ends.
    struct List {
        std::mutex lock;
        std::vector<std::shared_ptr<State>> states;
    };
    static List& All() {
        static auto* list = new List;
        return *list;
    }
    // Forgets it once it has ended, and says so. Under the list's lock.
    static bool Clear(const std::shared_ptr<State>& state) {
        // `ended` is set as the thread's last step, so the join under the lock is short. A state
        // that isn't alone is left for its Thread object to join.
        if (!state->ended.IsSet()) return false;
        if (state->isAlone) state->thread.join();
        return true;
    }
};

namespace {

// What is to be done on the main thread once its work is.
struct Result {
    std::function<void()> done;
    bool isReady = false;
};

struct Pool {
    std::mutex lock;
    std::condition_variable wake, idle;
    std::vector<Thread> threads;
    std::deque<std::function<void()>> waiting;
    // Counts work that waits, runs in the pool or runs apart. It rises before the work can begin
    // and falls after its result is marked, so a waiting Finish misses nothing.
    int unfinished = 0;
    bool stopping = false;
    std::map<int64_t, Result> results;  // in the order in which their work was given
    int64_t lastResult = 0;
};

Pool& ThePool() {
    static auto* pool = new Pool;  // never freed, for the same reason
    return *pool;
}

void RunGuarded(const std::function<void()>& work, std::string_view what) {
    try {
        work();
    } catch (...) {
        Log::CurrentException(what);
    }
}

void RunWorker(Pool& pool) {
    std::unique_lock guard(pool.lock);
    while (true) {
        pool.wake.wait(guard, [&] { return pool.stopping || !pool.waiting.empty(); });
        // Tested before the queue: work that still waits stays there, for Stop to drop.
        if (pool.stopping) return;
        std::function<void()> work = std::move(pool.waiting.front());
        pool.waiting.pop_front();
        guard.unlock();
        RunGuarded(work, "work on a worker");
        // Destroys what the work captured while the lock is free, as a destructor may call Run,
        // and before the count falls.
        work = nullptr;
        guard.lock();
        if (--pool.unfinished == 0) pool.idle.notify_all();
    }
}

// The work, after which its result can be shown.
std::function<void()> WithResult(Pool& pool, std::function<void()> work, std::function<void()> done) {
    std::lock_guard guard(pool.lock);
    // Rising numbers keep the map in the order of asking. If 1 and 2 are both ready, Finish runs 1
    // first; if only 2 is, it doesn't wait for 1.
    const int64_t result = ++pool.lastResult;
    pool.results[result].done = std::move(done);
    return [&pool, result, work = std::move(work)]() mutable {
        RunGuarded(work, "work beside the frames");
        work = nullptr;
        std::lock_guard guard(pool.lock);
        // Stop may have taken the entry away meanwhile; then `done` is never run.
        if (auto found = pool.results.find(result); found != pool.results.end()) found->second.isReady = true;
    };
}

}  // namespace

Thread::Thread(std::string name, std::function<void()> run) : state(std::make_shared<State>()) {
    State::List& all = State::All();
    // Held until `state->thread` is assigned, so that nobody who goes through the list meets a
    // state with half a thread.
    std::lock_guard guard(all.lock);
    std::erase_if(all.states, State::Clear);
    all.states.push_back(state);
    state->thread = std::thread([state = state, name = std::move(name), run = std::move(run)]() mutable {
        // Linux takes at most 15 characters and a closing zero, and refuses longer names.
        pthread_setname_np(pthread_self(), name.substr(0, 15).c_str());
        RunGuarded(run, "thread " + name);
        run = nullptr;  // what the thread owns ends before anybody hears of its end
        state->ended.Set();
    });
}

Thread& Thread::operator=(Thread&& other) noexcept {
    if (this == &other) return *this;
    Join();
    state = std::move(other.state);
    return *this;
}

Thread::~Thread() {
    Join();
}

bool Thread::IsRunning() const {
    return state && !state->ended.IsSet();
}

void Thread::Join() {
    if (!state || !state->thread.joinable()) return;
    // The last owner may let go on the thread itself, which can't wait for its own end.
    if (state->thread.get_id() == std::this_thread::get_id()) return Detach();
    state->thread.join();
}

void Thread::Detach() {
    if (!state || !state->thread.joinable()) return;
    // Clear may already have dropped an ended state that wasn't alone, so that one is joined here.
    // If the thread ends just after the test, the state is still listed, and a later Clear joins
    // it.
    std::lock_guard guard(State::All().lock);
    if (state->ended.IsSet())
        state->thread.join();
    else
        state->isAlone = true;
    state = nullptr;
}

void Workers::Run(std::function<void()> work) {
    Pool& pool = ThePool();
    std::lock_guard guard(pool.lock);
    // Also true after a Stop, which empties `threads`: the next work starts a new pool.
    if (pool.threads.empty() && !pool.stopping) {
        unsigned count = std::max(std::thread::hardware_concurrency(), 1u);
        for (unsigned i = 0; i < count; i++) {
            pool.threads.emplace_back(fmt::format("worker {}", i + 1), [&pool] { RunWorker(pool); });
        }
    }
    pool.waiting.push_back(std::move(work));
    pool.unfinished++;
    pool.wake.notify_one();
}

void Workers::Run(std::function<void()> work, std::function<void()> done) {
    Run(WithResult(ThePool(), std::move(work), std::move(done)));
}

void Workers::RunApart(std::function<void()> work, std::function<void()> done) {
    Pool& pool = ThePool();
    auto whole = WithResult(pool, std::move(work), std::move(done));
    {
        std::lock_guard guard(pool.lock);
        // Counted before the thread exists, or Finish could see 0 and return without this work.
        pool.unfinished++;
    }
    Thread("apart", [&pool, whole = std::move(whole)]() mutable {
        whole();
        whole = nullptr;
        std::lock_guard guard(pool.lock);
        if (--pool.unfinished == 0) pool.idle.notify_all();
    }).Detach();
}

void Workers::Finish(bool wait) {
    Pool& pool = ThePool();
    std::vector<std::function<void()>> ready;
    {
        std::unique_lock guard(pool.lock);
        if (wait) pool.idle.wait(guard, [&] { return pool.unfinished == 0; });
        std::erase_if(pool.results, [&](auto& entry) {
            if (entry.second.isReady) ready.push_back(std::move(entry.second.done));
            return entry.second.isReady;
        });
    }
    // Without the lock, so that a `done` may give new work.
    for (const auto& done : ready) RunGuarded(done, "the end of a worker's work");
}

void Workers::Stop() {
    Pool& pool = ThePool();
    std::vector<Thread> threads;
    {
        std::lock_guard guard(pool.lock);
        pool.stopping = true;
        // The threads are joined outside the lock, because each worker takes it once more after
        // its present work.
        threads.swap(pool.threads);
        pool.wake.notify_all();
    }
    threads.clear();  // joins

    std::deque<std::function<void()>> dropped;
    std::map<int64_t, Result> results;
    {
        std::lock_guard guard(pool.lock);
        dropped.swap(pool.waiting);
        results.swap(pool.results);
        // Dropped work never lowers the count itself. With 3 waiting and 2 running apart, 5
        // becomes 2.
        pool.unfinished -= static_cast<int>(dropped.size());
        pool.stopping = false;
    }

    using Seconds = std::chrono::duration<double>;
    // One limit for all: if the first thread takes 1.5 s to end, the others share the remaining
    // 0.5 s.
    auto limit = std::chrono::steady_clock::now() + Seconds(LeaveBehindAfter);
    Thread::State::List& all = Thread::State::All();
    std::unique_lock guard(all.lock);
    // A copy, so that the list's lock is free during the wait and threads can still start others.
    std::vector<std::shared_ptr<Thread::State>> others = all.states;
    guard.unlock();
    for (const auto& state : others) {
        state->ended.WaitFor(std::max(Seconds(limit - std::chrono::steady_clock::now()).count(), 0.0));
    }
    guard.lock();
    std::erase_if(all.states, Thread::State::Clear);
}

}  // namespace engine
