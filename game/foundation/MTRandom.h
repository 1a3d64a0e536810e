// The game's own random generator: MT19937, whose sequence depends only on its seed. The track is made of such
// sequences, so that the same seed gives the same track.
#pragma once

#include <algorithm>
#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>

#include "engine/core/Fields.h"

namespace game {

// Everything that a generator is.
struct MTState {
    static constexpr int Length = 624;
    static constexpr int NeverSeeded = Length + 1;

    int32_t mti = NeverSeeded;  // the next word to use; at Length the words are made anew first
    std::array<uint32_t, Length> mt{};
    FIELDS(mti, mt)
};

struct MTRandomStateException : std::runtime_error {
    MTRandomStateException(const std::string& message, std::string stackTrace)
        : runtime_error(message), stackTrace(std::move(stackTrace)) {}
    std::string stackTrace;  // of where it failed
};
struct RandomStateException : MTRandomStateException {
    using MTRandomStateException::MTRandomStateException;
};

class MTRandom {
public:
    MTRandom() { Seed(5489); }
    explicit MTRandom(uint32_t seed) { Seed(seed); }
    explicit MTRandom(std::span<const uint32_t> keys) { SeedByArray(keys); }
    explicit MTRandom(const std::string& path) { LoadState(path); }
    explicit MTRandom(std::same_as<bool> auto) { SeedFromSystemRandom(); }  // whatever the value

    void Seed(uint32_t seed);
    void SeedByArray(std::span<const uint32_t> keys);
    // From the system's secure source.
    void SeedFromCrypto();
    // Another one each time.
    void SeedFromSystemRandom();

    uint32_t NextUInt() {
        if (state.mti >= MTState::Length) MakeWords();
        uint32_t y = state.mt[state.mti++];
        y ^= y >> 11;
        y ^= y << 7 & 0x9D2C5680;
        y ^= y << 15 & 0xEFC60000;
        return y ^ y >> 18;
    }
    int32_t NextInt() { return static_cast<int32_t>(NextUInt()); }
    int32_t NextInt31() { return static_cast<int32_t>(NextUInt() >> 1); }
    uint64_t NextULong();
    double NextDoubleClosed();  // 0 to 1, both included
    double NextDoubleOpen();    // 0 to 1, neither included
    // 0 to n, both included, each as likely as the others.
    uint32_t NextUpTo(uint32_t n);
    // Between a and b, both included, in any order.
    uint32_t Range(uint32_t a, uint32_t b) { return std::min(a, b) + NextUpTo(std::max(a, b) - std::min(a, b)); }
    int32_t Range(int32_t a, int32_t b);

    // To and from an XML file. What fails is thrown, and the state stays as it was.
    void SaveState(const std::string& path) const;  // MTRandomStateException
    void LoadState(const std::string& path);        // RandomStateException

private:
    void MakeWords();

    MTState state;
};

}  // namespace game
