// The random source that all share. Main thread.
#pragma once

#include <cstdint>
#include <span>

#include "engine/core/Math.h"

namespace engine {

class Random {
public:
    // The same seed, the same numbers. Without one, each start of the program has its own.
    static void SetSeed(uint64_t seed);

    static float Float();                  // from 0 to 1, both included
    static float Float(float a, float b);  // from a to b, both included
    static int Int(int a, int b);          // from a to b - 1; a when there is nothing between
    static Vector3 InSphere();             // within 1 of the origin, evenly spread

    // For whoever seeds a generator of its own. Unguessable unless a seed was set; for secrets, see Hash.h.
    static void FillBytes(std::span<uint8_t> bytes);
};

}  // namespace engine
