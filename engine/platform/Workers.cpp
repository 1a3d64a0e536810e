#include "engine/platform/Workers.h"

#include <pthread.h>
#include <unistd.h>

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

struct Thread::State {
    std::thread thread;
    ManualEvent ended;
};

namespace {

constexpr double LeaveBehindAfter = 2;  // seconds

// Threads that go on alone.
struct Detached {
    struct Entry {
        std::thread thread;
        std::function<bool(double seconds)> endsWithin;
    };
    std::mutex lock;
    std::vector<Entry> entries;

    void Add(Entry entry) {
        std::lock_guard guard(lock);
        std::erase_if(entries, [](Entry& old) { return JoinWithin(old, 0); });
        entries.push_back(std::move(entry));
    }
    static bool JoinWithin(Entry& entry, double seconds) {
        if (!entry.endsWithin(seconds)) return false;
        entry.thread.join();
        return true;
    }
    void End() {
        std::vector<Entry> ending;
        {
            std::lock_guard guard(lock);
            ending.swap(entries);
        }
        using Seconds = std::chrono::duration<double>;
        auto limit = std::chrono::steady_clock::now() + Seconds(LeaveBehindAfter);
        for (Entry& entry : ending) {
            double left = Seconds(limit - std::chrono::steady_clock::now()).count();
            if (!JoinWithin(entry, std::max(left, 0.0))) entry.thread.detach();
        }
    }
};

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
    int unfinished = 0;
    bool stopping = false;
    std::map<int64_t, Result> results;  // in the order in which their work was given
    int64_t lastResult = 0;
};

// Never freed: a thread that is left behind may still ask for them while the program ends.
Detached& TheDetached() {
    static auto* detached = new Detached;
    return *detached;
}
Pool& ThePool() {
    static auto* pool = new Pool;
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
        if (pool.stopping) return;
        std::function<void()> work = std::move(pool.waiting.front());
        pool.waiting.pop_front();
        guard.unlock();
        RunGuarded(work, "work on a worker");
        work = nullptr;
        guard.lock();
        if (--pool.unfinished == 0) pool.idle.notify_all();
    }
}

}  // namespace

bool IsMainThread() {
    thread_local const bool isMain = gettid() == getpid();
    return isMain;
}

Thread::Thread(std::string name, std::function<void()> run) : state(std::make_shared<State>()) {
    state->thread = std::thread([state = state, name = std::move(name), run = std::move(run)]() mutable {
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
    TheDetached().Add({std::move(state->thread), [state = state](double seconds) { return state->ended.WaitFor(seconds); }});
}

void Workers::Run(std::function<void()> work) {
    Pool& pool = ThePool();
    std::lock_guard guard(pool.lock);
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
    Pool& pool = ThePool();
    int64_t result;
    {
        std::lock_guard guard(pool.lock);
        result = ++pool.lastResult;
        pool.results[result].done = std::move(done);
    }
    Run([&pool, result, work = std::move(work)]() mutable {
        RunGuarded(work, "work on a worker");
        work = nullptr;
        std::lock_guard guard(pool.lock);
        if (auto found = pool.results.find(result); found != pool.results.end()) found->second.isReady = true;
    });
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
    for (const auto& done : ready) RunGuarded(done, "the end of a worker's work");
}

void Workers::Stop() {
    Pool& pool = ThePool();
    std::vector<Thread> threads;
    {
        std::lock_guard guard(pool.lock);
        pool.stopping = true;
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
        pool.unfinished = 0;
        pool.stopping = false;
    }
    TheDetached().End();
}

}  // namespace engine
