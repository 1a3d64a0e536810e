// Work on a thread of its own, which the main thread asks for its end.
//
//     class Puzzle : public WorkerThreadHandle {
//     public:
//         ~Puzzle() override { Abort(); }
//         void ThreadFunction() override { while (!found && !IsAborted()) ...; }
//     };
//
// What the thread has written may be read after IsDone.
#pragma once

#include <atomic>

#include "engine/platform/Workers.h"

namespace game {

class WorkerThreadHandle {
public:
    // A subclass calls Abort in its own destructor, before its members end.
    virtual ~WorkerThreadHandle() { Abort(); }

    virtual void Launch();
    // Asks the thread to stop, and waits until it does.
    virtual void Abort();
    // Main thread, each frame until it is true: each such call runs OnFinished.
    virtual bool Poll();
    bool IsDone() const { return done; }

protected:
    virtual void OnFinished() {}      // main thread
    virtual void ThreadFunction() {}  // worker thread; what it throws is logged, and the work is done
    bool IsAborted() const { return aborted; }

private:
    std::atomic<bool> done = false, aborted = false;
    engine::Thread thread;
};

}  // namespace game
