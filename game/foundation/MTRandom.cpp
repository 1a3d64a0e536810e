/*
 * Produces the MT19937 sequence from a block of 624 words, and saves and loads that block. Seeding
 * fills the words and sets mti to N, which makes the next NextUInt call MakeWords before it hands
 * out a word. The other draws are built on NextUInt, so the number and order of their calls to it
 * decide what follows in the sequence.
 */
#include "game/foundation/MTRandom.h"

#include <fmt/format.h>

#include <bit>
#include <charconv>
#include <string_view>

#include "engine/core/Random.h"
#include "engine/platform/Application.h"
#include "game/foundation/CoreHooks.h"

namespace game {

namespace {

constexpr int N = MTState::Length;
constexpr int M = 397;

// Joins the top bit of one word with the lower 31 of the next; the constant is mixed in when the
// joined word is odd.
uint32_t Twist(uint32_t high, uint32_t low) {
    uint32_t y = (high & 0x80000000) | (low & 0x7FFFFFFF);
    return y >> 1 ^ (y & 1 ? 0x9908B0DF : 0);
}

// The number in the next element of that name; what was read leaves the text.
uint32_t TakeNumber(std::string_view& text, std::string_view name) {
    std::string opening = fmt::format("<{}>", name);
    size_t begin = text.find(opening);
    if (begin == std::string_view::npos) throw std::runtime_error(opening + " is missing");
    text.remove_prefix(begin + opening.size());
    uint32_t number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    text.remove_prefix(end - text.data());
    // from_chars takes no leading blanks or sign and reports numbers beyond 32 bits, so
    // "<mti>624</mti>" passes and "<mti> 624</mti>" throws.
    if (error != std::errc() || !text.starts_with(fmt::format("</{}>", name)))
        throw std::runtime_error(opening + " holds no number");
    return number;
}

MTState ParseState(std::string_view text) {
    MTState state;
    uint32_t index = TakeNumber(text, "mti");
    if (index > MTState::NeverSeeded) throw std::runtime_error("the index is out of range");
    state.mti = static_cast<int32_t>(index);
    // Each call goes on behind the last number, so the words must follow mti in the file. Fewer
    // than 624 throw here, more on the next line.
    for (uint32_t& word : state.mt) word = TakeNumber(text, "unsignedInt");
    if (text.find("<unsignedInt>") != std::string_view::npos) throw std::runtime_error("there are too many words");
    return state;
}

}  // namespace

void MTRandom::Seed(uint32_t seed) {
    state.mt[0] = seed;
    for (uint32_t i = 1; i < N; i++) state.mt[i] = 1812433253 * (state.mt[i - 1] ^ state.mt[i - 1] >> 30) + i;
    state.mti = N;
}

void MTRandom::SeedByArray(std::span<const uint32_t> keys) {
    Seed(19650218);
    auto& mt = state.mt;
    uint32_t i = 1;
    // Steps i through 1 to N - 1. At the end the last word is copied to mt[0], so that mt[i - 1]
    // is right for i = 1 again.
    auto next = [&] {
        if (++i < N) return;
        mt[0] = mt[N - 1];
        i = 1;
    };
    // Runs long enough to use every key, even with more than 624 of them; fewer are repeated. Here
    // `key` is the position, not the value: with three keys, step 4 adds keys[1] and 1.
    for (size_t step = 0; step < std::max<size_t>(N, keys.size()); step++) {
        uint32_t key = keys.empty() ? 0 : static_cast<uint32_t>(step % keys.size());
        mt[i] = (mt[i] ^ (mt[i - 1] ^ mt[i - 1] >> 30) * 1664525) + (keys.empty() ? 0 : keys[key]) + key;
        next();
    }
    for (int step = 0; step < N - 1; step++) {
        mt[i] = (mt[i] ^ (mt[i - 1] ^ mt[i - 1] >> 30) * 1566083941) - i;
        next();
    }
    // Keeps the state from being all zero, from which only zeros would follow.
    mt[0] = 0x80000000;
}

void MTRandom::SeedFromCrypto() {
    engine::Random::FillBytes({reinterpret_cast<uint8_t*>(state.mt.data()), sizeof state.mt});
    state.mti = N;
}

void MTRandom::SeedFromSystemRandom() {
    uint32_t seed;
    engine::Random::FillBytes({reinterpret_cast<uint8_t*>(&seed), sizeof seed});
    Seed(seed);
}

void MTRandom::MakeWords() {
    // The constructors seed or load, so only a loaded state can still be NeverSeeded.
    if (state.mti == MTState::NeverSeeded) Seed(5489);
    auto& mt = state.mt;
    for (int k = 0; k < N - M; k++) mt[k] = mt[k + M] ^ Twist(mt[k], mt[k + 1]);
    // From k = 227 on, k + M would pass the end, so the index wraps to words already made anew in
    // this round. The order of the loops is therefore part of the sequence.
    for (int k = N - M; k < N - 1; k++) mt[k] = mt[k + M - N] ^ Twist(mt[k], mt[k + 1]);
    mt[N - 1] = mt[M - 1] ^ Twist(mt[N - 1], mt[0]);
    state.mti = 0;
}

uint64_t MTRandom::NextULong() {
    // Drawn in a statement of its own, since the order of two calls within one expression isn't
    // fixed.
    uint64_t low = NextUInt();
    return low | uint64_t{NextUInt()} << 32;
}

double MTRandom::NextDoubleClosed() {
    return NextUInt() * (1.0 / 4294967295.0);
}

double MTRandom::NextDoubleOpen() {
    return (NextUInt() + 0.5) * (1.0 / 4294967296.0);
}

uint32_t MTRandom::NextUpTo(uint32_t n) {
    // The mask is the smallest run of one bits that covers n: for 5 it is 7, and draws of 6 and 7
    // are thrown away. A remainder would favour some numbers. Zero is set apart because a shift by
    // 32 is undefined.
    uint32_t mask = n == 0 ? 0 : ~uint32_t{0} >> std::countl_zero(n);
    uint32_t drawn;
    do drawn = NextUInt() & mask;
    while (drawn > n);
    return drawn;
}

int32_t MTRandom::Range(int32_t a, int32_t b) {
    // Unsigned numbers wrap, so the widest range doesn't overflow. For -3 and 2 the distance is 5,
    // and adding it to the wrapped -3 gives 2.
    auto lowest = static_cast<uint32_t>(std::min(a, b));
    return static_cast<int32_t>(lowest + NextUpTo(static_cast<uint32_t>(std::max(a, b)) - lowest));
}

void MTRandom::SaveState(const std::string& path) const {
    std::string text = fmt::format("<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<MTState>\n<mti>{}</mti>\n<mt>\n", state.mti);
    for (uint32_t word : state.mt) text += fmt::format("<unsignedInt>{}</unsignedInt>\n", word);
    text += "</mt>\n</MTState>\n";
    if (!engine::WriteFile(path, text))
        throw MTRandomStateException("Failed to save generator state in MTRandom.saveState:\ncan't write " + path,
                                     CoreHooks::Get().stackTrace());
}

void MTRandom::LoadState(const std::string& path) {
    try {
        std::string text;
        if (!engine::ReadFile(path, text)) throw std::runtime_error("can't read " + path);
        // Parsed into a separate state first, so a bad file leaves the current one untouched.
        state = ParseState(text);
    } catch (const std::exception& cause) {
        throw RandomStateException(std::string("Failed to load generator state in MTRandom.loadState:\n") + cause.what(),
                                   CoreHooks::Get().stackTrace());
    }
}

}  // namespace game
