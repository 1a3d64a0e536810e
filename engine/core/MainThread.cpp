/*
 * Compares thread id with process id once per thread, then remembers the answer.
 */
#include "engine/core/MainThread.h"

#include <unistd.h>

namespace engine {

bool IsMainThread() {
    thread_local const bool isMain = gettid() == getpid();
    return isMain;
}

}  // namespace engine
