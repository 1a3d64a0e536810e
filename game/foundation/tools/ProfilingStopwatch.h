// A stopwatch that runs from its making on.
#pragma once

#include <chrono>
#include <cstdint>

namespace game {

class ProfilingStopwatch {
public:
    void Restart() { start = Watch::now(); }
    int64_t ElapsedMicroseconds() const { return Elapsed<std::chrono::microseconds>(); }
    // Whole ones.
    float ElapsedMillisecondsFloat() const { return static_cast<float>(Elapsed<std::chrono::milliseconds>()); }

private:
    using Watch = std::chrono::steady_clock;
    template <class Unit>
    int64_t Elapsed() const {
        return std::chrono::duration_cast<Unit>(Watch::now() - start).count();
    }

    Watch::time_point start = Watch::now();
};

}  // namespace game
