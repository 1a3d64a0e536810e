/*
 * Runs ThreadFunction on one thread at a time and reports its end through an atomic flag.
 */
#include "game/foundation/jobs/WorkerThreadHandle.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/foundation/tools/ClassName.h"

namespace game {

void WorkerThreadHandle::Launch() {
    // Joins an earlier run before the flags are reset; otherwise the old thread could miss its
    // abort or set `done` for the new one.
    Abort();
    done = aborted = false;
    thread = engine::Thread(ClassName(*this), [this] {
        try {
            ThreadFunction();
        } catch (...) {
            engine::Log::CurrentException(ClassName(*this));
        }
        done = true;
    });
    if (engine::Time::FollowsFrames()) thread.Join();
}

void WorkerThreadHandle::Abort() {
    aborted = true;
    thread.Join();
}

bool WorkerThreadHandle::Poll() {
    if (!IsDone()) return false;
    OnFinished();
    return true;
}

}  // namespace game
