// Frames as the server sends them.
#pragma once

#include "game/net/NetPacket.h"

namespace game {

// The length counts itself and the id: 16 bytes of body give 22. A lengthError makes the header
// lie while the body stays as it is.
inline Bytes Frame(PacketId id, const Bytes& body, int lengthError = 0) {
    ByteBuffer buffer(64);
    BinarySerializer writer;
    writer.m_data = &buffer;
    writer.WriteInt(NetPacket::minLen + static_cast<int>(body.size()) + lengthError);
    writer.WriteShort(static_cast<int16_t>(id));
    writer.WriteBytes(body);
    return buffer.ToArray();
}

// Empty when the packet refuses to be written.
inline Bytes Written(NetPacket& packet) {
    ByteBuffer buffer(64);
    BinarySerializer writer;
    writer.m_data = &buffer;
    return packet.Write(writer) ? buffer.ToArray() : Bytes();
}

}  // namespace game
