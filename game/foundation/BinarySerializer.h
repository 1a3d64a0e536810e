// Writes and reads the binary form of saves and network packets.
//
// Numbers of fixed width are big-endian. Var numbers take 1 to 10 bytes, small ones fewer: ZigZag, then 7 bits a byte,
// lowest first. Texts are UTF-16LE; neither they nor byte arrays carry their length.
//
//     ByteBuffer buffer(64);                      BinarySerializer reader;
//     BinarySerializer writer;                    reader.m_readData = buffer.arr;
//     writer.m_data = &buffer;                    reader.m_length = buffer.count;
//     writer.WriteInt(7);                         int seven = reader.ReadInt();
//
// A read that lacks bytes clears m_valid and gives 0 or an empty result, so a parser may read a whole record and ask
// once. Nothing sets m_valid again but its owner.
#pragma once

#include <bit>
#include <concepts>
#include <string>
#include <string_view>

#include "game/foundation/ByteBuffer.h"

namespace game {

class BinarySerializer {
public:
    ByteBuffer* m_data = nullptr;  // the output; the owner's
    std::span<const uint8_t> m_readData;
    int m_pos = 0;     // where the next read begins
    int m_length = 0;  // of the input
    bool m_valid = true;

    void WriteSByte(int8_t value) { m_data->AppendByte(static_cast<uint8_t>(value)); }
    void WriteShort(int16_t value) { Write(value); }
    void WriteInt(int32_t value) { Write(value); }
    void WriteLong(int64_t value) { Write(value); }
    void WriteFloat(float value) { Write(std::bit_cast<int32_t>(value)); }
    void WriteDouble(double value) { Write(std::bit_cast<int64_t>(value)); }
    void WriteVarInt(int32_t value) { WriteVarLong(value); }
    void WriteVarLong(int64_t value);
    void WriteBytes(std::span<const uint8_t> bytes) { m_data->Append(bytes); }
    void WriteUnicodeString(std::string_view text);
    // Overwrites four bytes that were written before. False when they were not.
    bool WriteIntAt(int32_t value, int offset);

    int8_t ReadSByte() { return Read<int8_t>(); }
    int16_t ReadShort() { return Read<int16_t>(); }
    int32_t ReadInt() { return Read<int32_t>(); }
    int64_t ReadLong() { return Read<int64_t>(); }
    float ReadFloat() { return std::bit_cast<float>(Read<int32_t>()); }
    double ReadDouble() { return std::bit_cast<double>(Read<int64_t>()); }
    int64_t ReadLongHostOrder() { return Swapped(Read<int64_t>()); }
    int32_t ReadVarInt() { return static_cast<int32_t>(ReadVarLong()); }
    int64_t ReadVarLong();
    Bytes ReadBytes(int count);
    std::string ReadUnicodeString(int byteCount);

private:
    static_assert(std::endian::native == std::endian::little);
    template <std::integral T>
    static T Swapped(T value) {
        if constexpr (sizeof(T) == 8) return static_cast<T>(__builtin_bswap64(value));
        if constexpr (sizeof(T) == 4) return static_cast<T>(__builtin_bswap32(value));
        if constexpr (sizeof(T) == 2) return static_cast<T>(__builtin_bswap16(value));
        return value;
    }

    template <std::integral T>
    void Write(T value) {
        T bytes = Swapped(value);
        m_data->Append({reinterpret_cast<const uint8_t*>(&bytes), sizeof bytes});
    }
    template <std::integral T>
    T Read() {
        const uint8_t* bytes = Take(sizeof(T));
        if (!bytes) return 0;
        T value;
        std::memcpy(&value, bytes, sizeof value);
        return Swapped(value);
    }
    // The next bytes of the input; none, and no longer valid, when it holds fewer.
    const uint8_t* Take(int64_t count) {
        int64_t end = std::min<int64_t>(m_length, static_cast<int64_t>(m_readData.size()));
        if (count < 0 || m_pos < 0 || m_pos + count > end) {
            m_valid = false;
            return nullptr;
        }
        m_pos += static_cast<int>(count);
        return m_readData.data() + m_pos - count;
    }
};

}  // namespace game
