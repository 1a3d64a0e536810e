// PacketFields: writes or reads the fields of a packet, in the order in which it is given them.
//
//     fields(version, timestamp);              numbers, enumerations, and records with a Fields of their own
//     fields.Block(dataLen, data);             the number of bytes, then these
//     fields.Text(passLen, pass);              the same for a text, as UTF-16LE
//     fields.List(countItems, items, 27);      the number of records, then these; none takes less than 27 bytes
//
// Writing computes the lengths of blocks and texts. Of a list, as many records are written as its count says.
// What doesn't fit clears `isValid`, and nothing further is written or read.
#pragma once

#include <concepts>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Text.h"
#include "game/foundation/BinarySerializer.h"

namespace game {

class PacketFields {
public:
    enum class Way { Write, Read };
    PacketFields(BinarySerializer& bd, Way way) : m_bd(bd), isWriting(way == Way::Write) {}

    bool isValid = true;

    template <class... Values>
    void operator()(Values&... values) {
        (Field(values), ...);
    }

    template <std::signed_integral Length>
    void Block(Length& length, Bytes& bytes) {
        if (isWriting) {
            WriteBlock(length, bytes);
        } else if (ReadCount(length, 1)) {
            bytes = m_bd.ReadBytes(length);
        }
    }

    template <std::signed_integral Length>
    void Text(Length& length, std::string& text) {
        if (isWriting) {
            std::u16string units = engine::ToUtf16(text);
            WriteBlock(length, {reinterpret_cast<const uint8_t*>(units.data()), units.size() * 2});
        } else if (ReadCount(length, 1)) {
            text = m_bd.ReadUnicodeString(length);
        }
    }

    template <std::signed_integral Count, class Record>
    void List(Count& count, std::vector<Record>& records, int smallestRecord) {
        if (isWriting) {
            if (count < 0 || std::cmp_greater(count, records.size())) isValid = false;
            Field(count);
        } else if (ReadCount(count, smallestRecord)) {
            records.resize(static_cast<size_t>(count));
        }
        for (Count i = 0; i < count && isValid; i++) Field(records[static_cast<size_t>(i)]);
    }

private:
    template <class Value>
    void Field(Value& value) {
        if (!isValid) return;
        if constexpr (std::is_class_v<Value>) {
            value.Fields(*this);
        } else if constexpr (std::is_enum_v<Value>) {
            auto number = static_cast<std::underlying_type_t<Value>>(value);
            Field(number);
            value = static_cast<Value>(number);
        } else if (isWriting) {
            Write(value);
        } else {
            Read(value);
            isValid = m_bd.m_valid;
        }
    }

    void Write(int8_t value) { m_bd.WriteSByte(value); }
    void Write(int16_t value) { m_bd.WriteShort(value); }
    void Write(int32_t value) { m_bd.WriteInt(value); }
    void Write(int64_t value) { m_bd.WriteLong(value); }
    void Write(float value) { m_bd.WriteFloat(value); }
    void Write(double value) { m_bd.WriteDouble(value); }
    void Read(int8_t& value) { value = m_bd.ReadSByte(); }
    void Read(int16_t& value) { value = m_bd.ReadShort(); }
    void Read(int32_t& value) { value = m_bd.ReadInt(); }
    void Read(int64_t& value) { value = m_bd.ReadLong(); }
    void Read(float& value) { value = m_bd.ReadFloat(); }
    void Read(double& value) { value = m_bd.ReadDouble(); }

    template <class Length>
    void WriteBlock(Length& length, std::span<const uint8_t> bytes) {
        if (!std::in_range<Length>(bytes.size())) isValid = false;
        if (!isValid) return;
        length = static_cast<Length>(bytes.size());
        Write(length);
        m_bd.WriteBytes(bytes);
    }

    // False, and the count is 0, when it is negative or the input too short for as many.
    template <class Count>
    bool ReadCount(Count& count, int smallest) {
        Field(count);
        if (count < 0 || int64_t{count} * smallest > m_bd.m_length - m_bd.m_pos) isValid = false;
        if (!isValid) count = 0;
        return isValid;
    }

    BinarySerializer& m_bd;
    const bool isWriting;
};

}  // namespace game
