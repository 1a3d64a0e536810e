// Numbers as texts, random texts, and small operations on bytes.
#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "game/foundation/ByteBuffer.h"

namespace game {

class NumberTextUtils {
public:
    static constexpr std::string_view AlphanumericChars = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    static std::string IntToText(int value) { return std::to_string(value); }
    // Digits beyond `decimals` (0 to 9) are cut off, not rounded: 2.3 with one gives "2.2", its nearest float being less.
    static std::string FloatToText(float value, int decimals);
    static std::string DoubleToText(double value, int decimals);
    // Write the digits at a place of the array; the result is their number, 0 when they don't fit.
    static int IntToChars(int value, std::span<char> target, int position);
    static int IntToBytes(int value, std::span<uint8_t> target, int position);

    // Unguessable, so also for passwords.
    static std::string RandomAlphanumeric(int length);
    static void FillRandomAlphanumeric(std::span<char> target);

    template <class T>
    static void ReverseRange(std::span<T> array, int start, int count) {
        if (count > 1) std::ranges::reverse(array.subspan(start, count));
    }
    // Moves the bytes from offset `from` to the front. Those that they leave behind become 0.
    static void ShiftBytesDown(std::span<uint8_t> buffer, int from, int count);
    static bool BytesEqual(std::span<const uint8_t> a, std::span<const uint8_t> b) { return std::ranges::equal(a, b); }
    // An empty key leaves the data as it is.
    static Bytes XorRepeatingKey(std::span<const uint8_t> data, std::span<const uint8_t> key);

    // SHA-512 as Base64. Fast, so not for passwords.
    static std::string HashText(std::string_view text);
    static std::string HashBytes(std::span<const uint8_t> bytes);
    static std::string SaltedHashText(std::string_view text, std::string& salt);

    static int64_t SquareRepeatedly(int64_t value, int64_t count);
};

}  // namespace game
