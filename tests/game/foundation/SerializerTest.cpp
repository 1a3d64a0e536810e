/*
 * Checks the byte formats of the binary serializer and the growth of its buffer. The writer
 * appends to a shared ByteBuffer, Written takes the bytes out, and Read hands bytes to the reader.
 * A failed read reports itself through m_valid and an empty or zero result, not through an
 * exception, so tests look at both.
 */
#include <gtest/gtest.h>

#include <limits>

#include "game/foundation/BinarySerializer.h"

namespace game {
namespace {

struct Serializer : testing::Test {
    // Starts with room for 4 bytes, so that nearly all tests also pass through its growth.
    ByteBuffer buffer{4};
    BinarySerializer writer, reader;
    Serializer() { writer.m_data = &buffer; }

    // Empties the buffer as well, so that each case of a loop starts with no earlier bytes.
    Bytes Written() {
        Bytes written = buffer.ToArray();
        buffer.Clear();
        return written;
    }
    // Sets all four fields because the reader keeps position and validity from the previous input.
    void Read(const Bytes& input) {
        reader.m_readData = input;
        reader.m_length = static_cast<int>(input.size());
        reader.m_pos = 0;
        reader.m_valid = true;
    }
};

TEST_F(Serializer, WritesFixedWidthsBigEndian) {
    writer.WriteShort(0x1234);
    writer.WriteInt(-2);
    writer.WriteFloat(1);
    writer.WriteDouble(1);
    writer.WriteSByte(-1);
    // Text is UTF-16 with the low byte first, unlike the numbers: "A" becomes 0x41, 0. No length
    // is written before it.
    writer.WriteUnicodeString("Ab");
    EXPECT_EQ(Written(), (Bytes{0x12, 0x34, 0xFF, 0xFF, 0xFF, 0xFE, 0x3F, 0x80, 0, 0,    0x3F, 0xF0,
                                0,    0,    0,    0,    0,    0,    0xFF, 0x41, 0, 0x62, 0}));
}

TEST_F(Serializer, WritesSmallNumbersInFewBytes) {
    // Signs are folded into the lowest bit, n to 2n and -n to 2n - 1, then seven bits go into each
    // byte, lowest first, with 0x80 marking that more follow. 300 becomes 600, whose low seven
    // bits 0x58 give 0xD8, and 600 >> 7 leaves 4.
    struct {
        int64_t value;
        Bytes bytes;
    } cases[] = {
        {0, {0}},
        {-1, {1}},
        {1, {2}},
        {63, {0x7E}},
        {-64, {0x7F}},
        {64, {0x80, 1}},
        {-65, {0x81, 1}},
        {300, {0xD8, 4}},
        {std::numeric_limits<int32_t>::min(), {0xFF, 0xFF, 0xFF, 0xFF, 0x0F}},
        {std::numeric_limits<int64_t>::max(), {0xFE, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 1}},
        {std::numeric_limits<int64_t>::min(), {0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 1}},
    };
    for (auto& [value, bytes] : cases) {
        writer.WriteVarLong(value);
        EXPECT_EQ(Written(), bytes) << value;
        Read(bytes);
        EXPECT_EQ(reader.ReadVarLong(), value);
        EXPECT_TRUE(reader.m_valid);
    }
}

TEST_F(Serializer, GivesBackWhatWasWritten) {
    const std::string text = "Löwe 🦁 \u4E2D";
    writer.WriteLong(std::numeric_limits<int64_t>::min());
    writer.WriteFloat(-0.1f);
    writer.WriteDouble(1e300);
    int start = buffer.count;
    writer.WriteUnicodeString(text);
    // The reader needs the length in bytes, as the text carries none. Here it is 18: nine UTF-16
    // units, since the lion takes two.
    int length = buffer.count - start;
    writer.WriteBytes(Bytes{7, 8});
    const Bytes input = Written(), before = input;

    Read(input);
    EXPECT_EQ(reader.ReadLong(), std::numeric_limits<int64_t>::min());
    EXPECT_EQ(reader.ReadFloat(), -0.1f);
    EXPECT_EQ(reader.ReadDouble(), 1e300);
    EXPECT_EQ(reader.ReadUnicodeString(length), text);
    EXPECT_EQ(reader.ReadBytes(2), (Bytes{7, 8}));
    EXPECT_TRUE(reader.m_valid);
    EXPECT_EQ(reader.m_pos, reader.m_length);
    // Turning the byte order while reading must not alter the caller's array.
    EXPECT_EQ(input, before);
}

TEST_F(Serializer, ReadsThatLackBytesGiveNothing) {
    const Bytes three{1, 2, 3};
    using Read = void (*)(BinarySerializer&);
    Read reads[] = {
        [](BinarySerializer& reader) { EXPECT_EQ(reader.ReadInt(), 0); },
        [](BinarySerializer& reader) { EXPECT_EQ(reader.ReadDouble(), 0); },
        [](BinarySerializer& reader) { EXPECT_TRUE(reader.ReadBytes(4).empty()); },
        [](BinarySerializer& reader) { EXPECT_TRUE(reader.ReadBytes(-1).empty()); },
        [](BinarySerializer& reader) { EXPECT_TRUE(reader.ReadBytes(std::numeric_limits<int>::max()).empty()); },
        [](BinarySerializer& reader) { EXPECT_EQ(reader.ReadUnicodeString(4), ""); },
    };
    for (Read read : reads) {
        // The qualified name is needed because the local alias Read hides the fixture's method.
        Serializer::Read(three);
        read(reader);
        EXPECT_FALSE(reader.m_valid);
        // A read that fails consumes nothing, so a shorter one can still succeed from the same
        // place.
        EXPECT_EQ(reader.m_pos, 0);
        EXPECT_EQ(reader.ReadShort(), 0x0102);  // what fits still reads
    }

    // A length that was set by hand opens nothing behind the input, nor does a position.
    Serializer::Read(three);
    reader.m_length = 100;
    EXPECT_EQ(reader.ReadInt(), 0);
    // Before the start, behind the end, and a value where adding the width of a read would
    // overflow an int.
    for (int position : {-1, 4, std::numeric_limits<int>::max()}) {
        reader.m_pos = position;
        reader.m_valid = true;
        EXPECT_EQ(reader.ReadSByte(), 0);
        EXPECT_FALSE(reader.m_valid);
    }
}

TEST_F(Serializer, RefusesVarNumbersWithoutAnEnd) {
    // The input stops while more bytes are announced, or announces more than the ten bytes that 64
    // bits can need.
    for (const Bytes& input : {Bytes{0x80}, Bytes(10, 0xFF), Bytes(1000, 0x80)}) {
        Read(input);
        EXPECT_EQ(reader.ReadVarLong(), 0);
        EXPECT_FALSE(reader.m_valid);
    }
}

TEST_F(Serializer, PatchesOnlyWhatWasWritten) {
    writer.WriteInt(0);
    writer.WriteShort(9);
    EXPECT_TRUE(writer.WriteIntAt(buffer.count, 0));
    // Four bytes from position 3 would reach 7, but only 6 are written. The largest int checks
    // that the sum of position and width does not wrap around.
    EXPECT_FALSE(writer.WriteIntAt(1, 3));
    EXPECT_FALSE(writer.WriteIntAt(1, -1));
    EXPECT_FALSE(writer.WriteIntAt(1, std::numeric_limits<int>::max()));
    EXPECT_EQ(Written(), (Bytes{0, 0, 0, 6, 0, 9}));
}

TEST(Buffer, GrowsAndGoesBackToItsFirstArray) {
    ByteBuffer buffer(4);
    buffer.Append(Bytes{1, 2, 3});
    // Takes two bytes from index 1, which are 4 and 5. Five bytes are needed in an array of 4, and
    // it grows to twice the need, 10.
    buffer.AppendRange({9, 4, 5}, 1, 2);
    EXPECT_EQ(buffer.arr.size(), 10u);
    EXPECT_EQ(buffer.ToArray(), (Bytes{1, 2, 3, 4, 5}));
    // Counts five bytes without writing them, which fills the array to its 10, so the next byte
    // has to make it grow.
    buffer.AddCount(5);
    buffer.AppendByte(6);
    EXPECT_EQ(buffer.arr.size(), 44u);
    buffer.Clear();
    EXPECT_EQ(buffer.arr.size(), 4u);
    EXPECT_EQ(buffer.count, 0);
}

}  // namespace
}  // namespace game
