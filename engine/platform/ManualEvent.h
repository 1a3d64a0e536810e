// An event that one thread sets and others wait for. It stays set until it is reset.
#pragma once

#include <condition_variable>
#include <mutex>

namespace engine {

class ManualEvent {
public:
    void Set();
    void Reset();
    bool IsSet() const;
    void Wait() const;
    // False when the time ran out first.
    bool WaitFor(double seconds) const;

private:
    mutable std::mutex lock;
    mutable std::condition_variable changed;
    bool set = false;
};

}  // namespace engine
