// Threads: named ones with a life of their own, and a pool for short work.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/MainThread.h"

namespace engine {

// A thread with a name. An exception that leaves its function is logged. Nothing is ended by force: its owner sets a
// flag of its own, then joins. What the thread uses it owns together with its starter.
class Thread {
public:
    Thread() = default;
    Thread(std::string name, std::function<void()> run);
    Thread(Thread&&) noexcept = default;
    Thread& operator=(Thread&& other) noexcept;  // joins what ran before
    ~Thread();                                   // joins

    bool IsRunning() const;  // false also after an exception
    void Join();
    // Lets it go on alone and forgets it, for work that can hang in the system.
    void Detach();

private:
    friend class Workers;
    struct State;
    std::shared_ptr<State> state;
};

// Short work on as many threads as the machine has cores.
class Workers {
public:
    // Any thread.
    static void Run(std::function<void()> work);
    // `work` on a worker, then `done` on the main thread, in the Input phase of a frame. Main thread.
    static void Run(std::function<void()> work, std::function<void()> done);
    // The same on a thread of its own, for what mostly waits for others: a silent server would keep a worker from all else.
    static void RunApart(std::function<void()> work, std::function<void()> done);

    // Called by the frame: runs what is to be done on the main thread. With `wait`, waits for all work first.
    static void Finish(bool wait);
    // At quit: ends the pool after its present work, and waits for all other threads. Those that hang are left behind
    // after 2 s.
    static void Stop();
};

}  // namespace engine
