/*
 * Writes and reads numbers of variable length, UTF-16 text and raw bytes in one byte buffer. Reads
 * go through Take, and where it gives nothing they return 0 or an empty value.
 */
#include "game/foundation/BinarySerializer.h"

#include <algorithm>

#include "engine/core/Text.h"

namespace game {

namespace {

bool IsAscii(char16_t unit) {
    return unit < 0x80;
}

}  // namespace

void BinarySerializer::WriteVarLong(int64_t value) {
    // Zigzag keeps small negative numbers short: 0, -1, 1 become 0, 1, 2. So 300 becomes 600,
    // written as 0xD8 0x04, the lowest seven bits first.
    uint64_t rest = static_cast<uint64_t>(value) << 1 ^ static_cast<uint64_t>(value >> 63);
    // 64 bits at 7 a byte need at most 10.
    uint8_t bytes[10];
    size_t count = 0;
    while (rest > 0x7F) {
        bytes[count++] = static_cast<uint8_t>(rest | 0x80);
        rest >>= 7;
    }
    bytes[count++] = static_cast<uint8_t>(rest);
    m_data->Append({bytes, count});
}

int64_t BinarySerializer::ReadVarLong() {
    uint64_t value = 0;
    for (int shift = 0; shift < 70; shift += 7) {
        const uint8_t* byte = Take(1);
        if (!byte) {
            if (shift > 0) m_pos--;
            return 0;
        }
        value |= static_cast<uint64_t>(*byte & 0x7F) << shift;
        if (*byte < 0x80) return static_cast<int64_t>(value >> 1 ^ -(value & 1));
    }
    m_valid = false;
    m_pos--;
    return 0;
}

void BinarySerializer::WriteUnicodeString(std::string_view text) {
    std::u16string units;
    // Bytes from 0x80 on fail this test whether char is signed or not.
    if (std::ranges::all_of(text, IsAscii))
        units.assign(text.begin(), text.end());
    else
        units = engine::ToUtf16(text);
    m_data->Append({reinterpret_cast<const uint8_t*>(units.data()), units.size() * 2});
}

std::string BinarySerializer::ReadUnicodeString(int byteCount) {
    const uint8_t* bytes = Take(byteCount);
    if (!bytes) return {};
    // An odd last byte is taken but not decoded.
    std::u16string units(static_cast<size_t>(byteCount / 2), u'\0');
    std::memcpy(units.data(), bytes, units.size() * 2);
    if (std::ranges::all_of(units, IsAscii)) return std::string(units.begin(), units.end());
    return engine::FromUtf16(units);
}

Bytes BinarySerializer::ReadBytes(int count) {
    const uint8_t* bytes = Take(count);
    return bytes ? Bytes(bytes, bytes + count) : Bytes();
}

bool BinarySerializer::WriteIntAt(int32_t value, int offset) {
    // Added in 64 bits, so an offset near the limit of int can't overflow.
    if (offset < 0 || offset + int64_t{4} > m_data->count) return false;
    int32_t bytes = Swapped(value);
    std::memcpy(m_data->arr.data() + offset, &bytes, sizeof bytes);
    return true;
}

}  // namespace game
