// The first half of the input says what to read, the second half is read.
#include "game/foundation/BinarySerializer.h"

#include <cstdlib>

namespace game {
namespace {

void Require(bool holds) {
    // Aborts in every build, which the fuzzer reports as a failure; an assert would vanish with
    // NDEBUG.
    if (!holds) std::abort();
}

void ReadOne(BinarySerializer& reader, uint8_t kind) {
    // The low three bits choose the read, the signed rest is a count from -16 to 15. So 0x84 is
    // kind 4 with -124 / 8 = -15, which tries negative lengths too.
    int count = static_cast<int8_t>(kind) / 8;
    switch (kind % 8) {
        case 0:
            reader.ReadSByte();
            break;
        case 1:
            reader.ReadShort();
            break;
        case 2:
            reader.ReadInt();
            break;
        case 3:
            reader.ReadDouble();
            break;
        case 4:
            Require(reader.ReadBytes(count).size() <= 16);
            break;
        case 5:
            reader.ReadUnicodeString(count);
            break;
        case 6:
            // The length comes from the data itself and can be any int.
            reader.ReadUnicodeString(reader.ReadInt());
            break;
        case 7: {
            int64_t value = reader.ReadVarLong();
            ByteBuffer buffer(0);
            BinarySerializer again;
            again.m_data = &buffer;
            again.WriteVarLong(value);
            again.m_readData = buffer.arr;
            again.m_length = buffer.count;
            // What was read must survive writing and reading, and use up exactly the bytes
            // written.
            Require(again.ReadVarLong() == value && again.m_pos == buffer.count);
        }
    }
}

}  // namespace
}  // namespace game

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    game::BinarySerializer reader;
    size_t kinds = size / 2;
    reader.m_readData = {data + kinds, size - kinds};
    reader.m_length = static_cast<int>(size - kinds);
    for (size_t i = 0; i < kinds; i++) {
        int before = reader.m_pos;
        game::ReadOne(reader, data[i]);
        // No read may go back or pass the end, even when too few bytes are left.
        game::Require(reader.m_pos >= before && reader.m_pos <= reader.m_length);
    }
    return 0;
}
