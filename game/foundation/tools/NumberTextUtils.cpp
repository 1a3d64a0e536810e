/*
 * Formats numbers by cutting digits off, draws random text from the secure source, and shifts,
 * masks and hashes bytes. The public number functions are thin covers over RealToText and
 * IntToChars, and the text hashes all end in HashBytes.
 */
#include "game/foundation/tools/NumberTextUtils.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>

#include "engine/core/Hash.h"

namespace game {

namespace {

template <class Real>
std::string RealToText(Real value, int decimals, Real limit) {
    // Negated so that NaN, which fails every comparison, takes this way too. Below the limit the
    // whole part fits into int64_t.
    if (!(std::abs(value) < limit)) return fmt::format("{}", value);
    // Kept apart because the whole part of -0.5 is 0 and would lose it.
    std::string sign = value < 0 ? "-" : "";
    value = std::abs(value);
    auto whole = static_cast<int64_t>(value);
    if (decimals <= 0) return fmt::format("{}{}", sign, whole);

    decimals = std::min(decimals, 9);
    Real fraction = value - static_cast<Real>(whole);
    int64_t highest = 1;
    for (int i = 0; i < decimals; i++) {
        fraction *= 10;
        highest *= 10;
    }
    // Padding keeps the zeros in front: 3.0625 with 3 decimals has the fraction 62 and gives
    // "3.062". The cap stops a product rounded up to 1000 from adding a digit.
    return fmt::format("{}{}.{:0{}}", sign, whole, std::min(static_cast<int64_t>(fraction), highest - 1), decimals);
}

}  // namespace

std::string NumberTextUtils::FloatToText(float value, int decimals) {
    return RealToText(value, decimals, 2147483648.0f);
}

std::string NumberTextUtils::DoubleToText(double value, int decimals) {
    return RealToText(value, decimals, 1e16);
}

int NumberTextUtils::IntToChars(int value, std::span<char> target, int position) {
    // The position must not lie beyond the end of the target; subspan doesn't check it.
    std::span<char> rest = target.subspan(position);
    auto [end, error] = std::to_chars(rest.data(), rest.data() + rest.size(), value);
    return error == std::errc() ? static_cast<int>(end - rest.data()) : 0;
}

int NumberTextUtils::IntToBytes(int value, std::span<uint8_t> target, int position) {
    return IntToChars(value, {reinterpret_cast<char*>(target.data()), target.size()}, position);
}

std::string NumberTextUtils::RandomAlphanumeric(int length) {
    std::string text(static_cast<size_t>(length), '\0');
    FillRandomAlphanumeric(text);
    return text;
}

void NumberTextUtils::FillRandomAlphanumeric(std::span<char> target) {
    constexpr size_t count = AlphanumericChars.size();
    for (char& character : target) {
        uint8_t drawn;
        // With 62 characters, bytes from 248 on are drawn again, which leaves exactly four bytes
        // for each character.
        do engine::FillSecurely({&drawn, 1});
        while (drawn >= 256 / count * count);  // else the first characters would be likelier
        character = AlphanumericChars[drawn % count];
    }
}

void NumberTextUtils::ShiftBytesDown(std::span<uint8_t> buffer, int from, int count) {
    if (from == 0) return;
    std::span<uint8_t> source = buffer.subspan(from, count);
    std::ranges::copy(source, buffer.begin());
    // Clears only what the copy didn't refill. With from 2 and count 5, bytes 2 to 6 go to 0 to 4,
    // and 5 and 6 become 0.
    std::ranges::fill(source.subspan(std::max(0, count - from)), 0);
}

Bytes NumberTextUtils::XorRepeatingKey(std::span<const uint8_t> data, std::span<const uint8_t> key) {
    Bytes result(data.begin(), data.end());
    if (key.empty()) return result;
    for (size_t i = 0; i < result.size(); i++) result[i] ^= key[i % key.size()];
    return result;
}

std::string NumberTextUtils::HashText(std::string_view text) {
    return HashBytes(engine::BytesOf(text));
}

std::string NumberTextUtils::HashBytes(std::span<const uint8_t> bytes) {
    return engine::ToBase64(engine::Sha512(bytes));
}

std::string NumberTextUtils::SaltedHashText(std::string_view text, std::string& salt) {
    // Overwrites the caller's salt, which is needed to compute the same hash again.
    salt = RandomAlphanumeric(8);
    return HashText(std::string(text) + salt);
}

// Squares count - 1 times: 3 with count 3 gives 9, then 81. Unsigned, so that overflow wraps
// instead of being undefined.
int64_t NumberTextUtils::SquareRepeatedly(int64_t value, int64_t count) {
    auto result = static_cast<uint64_t>(value);
    for (int64_t i = 1; i < count; i++) result *= result;
    return static_cast<int64_t>(result);
}

}  // namespace game
