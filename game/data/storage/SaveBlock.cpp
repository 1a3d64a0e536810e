/*
 * Computes the SHA-512 of a save over the salt, the version and the data, in this order; with
 * another order, saves already stored would fail IsWhole.
 */
#include "game/data/storage/SaveBlock.h"

#include "engine/core/Hash.h"
#include "game/foundation/BinarySerializer.h"

namespace game {

// Read without a lock, so it must be set before other threads hash.
static std::string salt;

void SaveBlock::SetSalt(std::string value) {
    salt = std::move(value);
}

SaveHash SaveBlock::ComputeHash(std::span<const uint8_t> data, int version) {
    ByteBuffer buffer(static_cast<int>(salt.size() + sizeof version + data.size()));
    BinarySerializer writer;
    writer.m_data = &buffer;
    writer.WriteBytes(engine::BytesOf(salt));
    writer.WriteInt(version);
    writer.WriteBytes(data);
    return engine::Sha512(std::span(buffer.arr).first(static_cast<size_t>(buffer.count)));
}

}  // namespace game
