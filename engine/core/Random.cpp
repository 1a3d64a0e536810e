/*
 * Draws from one shared generator, which the system's random device seeds until SetSeed replaces
 * it. From then on results depend on the order of the draws, so one more shifts those that follow.
 */
#include "engine/core/Random.h"

#include <cmath>
#include <random>

#include "engine/core/Hash.h"

namespace engine {

namespace {

struct Source {
    std::mt19937_64 next;
    bool isSeeded = false;
};

Source& TheSource() {
    static Source source{std::mt19937_64(std::random_device{}())};
    return source;
}

}  // namespace

void Random::SetSeed(uint64_t seed) {
    TheSource() = {std::mt19937_64(seed), true};
}

float Random::Float() {
    constexpr uint64_t highest = (1 << 24) - 1;  // as many steps as a float can tell apart below 1
    // Divides by the highest value itself, so that 1 can come up.
    return static_cast<float>(TheSource().next() & highest) / static_cast<float>(highest);
}

float Random::Float(float a, float b) {
    return std::lerp(a, b, Float());
}

int Random::Int(int a, int b) {
    if (b <= a) return a;
    // Widened first, as b - a may not fit in an int.
    auto count = static_cast<uint64_t>(static_cast<int64_t>(b) - a);
    return static_cast<int>(a + static_cast<int64_t>(TheSource().next() % count));
}

Vector3 Random::InSphere() {
    while (true) {
        Vector3 point{Float(-1, 1), Float(-1, 1), Float(-1, 1)};
        // Points of the cube outside the sphere are drawn again; pulling them inwards would crowd
        // the spread.
        if (glm::dot(point, point) <= 1) return point;
    }
}

void Random::FillBytes(std::span<uint8_t> bytes) {
    Source& source = TheSource();
    if (!source.isSeeded) return FillSecurely(bytes);
    for (uint8_t& byte : bytes) byte = static_cast<uint8_t>(source.next());
}

}  // namespace engine
