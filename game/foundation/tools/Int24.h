// Several small numbers in one integer.
#pragma once

#include <cstdint>

namespace game {

class Int24 {
public:
    // The range that survives Combine and Split. Combine doesn't check it: a value outside loses
    // its upper bits.
    static constexpr int Int24Min = -8'388'608;
    static constexpr int Int24Max = 8'388'607;

    // A signed value of 24 bits above a byte.
    static constexpr int Combine(int value, uint8_t low) { return static_cast<int>(static_cast<uint32_t>(value) << 8 | low); }
    // The right shift keeps the sign. Combine(-2, 5) gives -2 * 256 + 5 = -507, which splits into
    // -2 and 5 again.
    static constexpr void Split(int packed, int& value, uint8_t& low) {
        value = packed >> 8;
        low = static_cast<uint8_t>(packed);
    }

    // The first byte lies lowest.
    static constexpr uint32_t PackBytes(uint8_t b0, uint8_t b1, uint8_t b2, uint8_t b3 = 0) {
        // b3 is widened first because, as an int, a byte from 128 on would be shifted into the
        // sign bit.
        return b0 | b1 << 8 | b2 << 16 | uint32_t{b3} << 24;
    }
    static constexpr void UnpackBytes(uint32_t packed, uint8_t& b0, uint8_t& b1, uint8_t& b2, uint8_t& b3) {
        UnpackBytes(packed, b0, b1, b2);
        b3 = static_cast<uint8_t>(packed >> 24);
    }
    static constexpr void UnpackBytes(uint32_t packed, uint8_t& b0, uint8_t& b1, uint8_t& b2) {
        b0 = static_cast<uint8_t>(packed);
        b1 = static_cast<uint8_t>(packed >> 8);
        b2 = static_cast<uint8_t>(packed >> 16);
    }

    // The high byte carries the sign: low 0xFE with high 0xFF is -2.
    static constexpr int16_t CombineShort(uint8_t low, uint8_t high) { return static_cast<int16_t>(low | high << 8); }
    // Returns the low byte and hands out the high one.
    static constexpr uint8_t SplitShort(int16_t value, uint8_t& high) {
        high = static_cast<uint8_t>(value >> 8);
        return static_cast<uint8_t>(value);
    }
};

}  // namespace game
