/*
 * Keeps four tables of numbers, indexed by key, and turns them into bytes and back. An int passes
 * through its limits when it is written by key, while values that Deserialize reads go in as they
 * are. The tables carry no names in the data, so Serialize and Deserialize must go through them in
 * the same order.
 */
#include "game/data/UserDataValues.h"

#include "game/foundation/BinarySerializer.h"

namespace game {

namespace {

constexpr int MostValues = 100'000;  // no save has more
constexpr int TablesToCome = 2;      // of numbers with a fraction: there are none yet

template <class Value>
void WriteTable(BinarySerializer& writer, const std::vector<Value>& values) {
    writer.WriteVarInt(static_cast<int32_t>(values.size()));
    for (Value value : values) writer.WriteVarLong(value);
}

// Values that the table lacks in the data are 0.
template <class Value>
void ReadTable(BinarySerializer& reader, std::vector<Value>& values) {
    // The size before reading is what the keys need. For 10 entries, data with 7 values leaves the
    // last 3 at 0, and data with 12 keeps all 12.
    const size_t needed = values.size();
    int count = reader.ReadVarInt();
    reader.m_valid &= count >= 0 && count <= MostValues;
    values.clear();
    for (int i = 0; i < count && reader.m_valid; i++) values.push_back(static_cast<Value>(reader.ReadVarLong()));
    values.resize(std::max(needed, values.size()));
}

}  // namespace

void UserDataValues::SetInt(IntValueKey key, int64_t value) {
    if (!Holds(key)) return;
    const Limit& limit = limits[Index(key)];
    ints[Index(key)] = static_cast<int>(std::clamp<int64_t>(value, limit.min, limit.max));
}

int UserDataValues::AddInt(IntValueKey key, int64_t delta) {
    // The full span of an int is 4294967295, so a larger delta can't lead to another result, and
    // the sum stays far from the end of int64_t.
    constexpr int64_t Most = std::numeric_limits<uint32_t>::max();
    SetInt(key, GetInt(key) + std::clamp(delta, -Most, Most));
    return GetInt(key);
}

void UserDataValues::SetFlag(FlagValueKey key, bool value) {
    if (!Holds(key)) return;
    // Key 37 is bit 5 of word 1.
    uint32_t& bits = flags[Index(key) / 32];
    uint32_t bit = 1u << Index(key) % 32;
    bits = value ? bits | bit : bits & ~bit;
}

void UserDataValues::SetLimits(const SaveValueLimitsAsset& asset) {
    limits.fill({});
    // std::clamp in SetInt needs min <= max, so a reversed pair is left out.
    for (const SaveValueLimit& limit : asset.Limits)
        if (Holds(limit.Key) && limit.Min <= limit.Max) limits[Index(limit.Key)] = {limit.Min, limit.Max};
}

Bytes UserDataValues::Serialize() const {
    ByteBuffer buffer(2048);
    BinarySerializer writer;
    writer.m_data = &buffer;
    WriteTable(writer, ints);
    WriteTable(writer, flags);
    WriteTable(writer, longs);
    WriteTable(writer, stats);
    for (int i = 0; i < TablesToCome; i++) writer.WriteVarInt(0);
    return buffer.ToArray();
}

bool UserDataValues::Deserialize(std::span<const uint8_t> data) {
    UserDataValues read;
    BinarySerializer reader;
    reader.m_readData = data;
    reader.m_length = static_cast<int>(data.size());
    ReadTable(reader, read.ints);
    ReadTable(reader, read.flags);
    ReadTable(reader, read.longs);
    ReadTable(reader, read.stats);
    for (int i = 0; i < TablesToCome; i++) reader.m_valid &= reader.ReadVarInt() == 0;
    if (!reader.m_valid || reader.m_pos != reader.m_length) return false;
    // The limits aren't in the data, so they are carried over before the whole object is replaced.
    read.limits = limits;
    *this = std::move(read);
    return true;
}

void UserDataValues::Clear() {
    UserDataValues none;
    none.limits = limits;
    *this = std::move(none);
}

}  // namespace game
