#include "engine/platform/ManualEvent.h"

#include <chrono>

namespace engine {

void ManualEvent::Set() {
    std::lock_guard guard(lock);
    set = true;
    changed.notify_all();  // under the lock: a waiter may end this object as soon as it wakes
}

void ManualEvent::Reset() {
    std::lock_guard guard(lock);
    set = false;
}

bool ManualEvent::IsSet() const {
    std::lock_guard guard(lock);
    return set;
}

void ManualEvent::Wait() const {
    std::unique_lock guard(lock);
    changed.wait(guard, [this] { return set; });
}

bool ManualEvent::WaitFor(double seconds) const {
    std::unique_lock guard(lock);
    return changed.wait_for(guard, std::chrono::duration<double>(seconds), [this] { return set; });
}

}  // namespace engine
