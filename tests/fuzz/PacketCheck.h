// What must hold for each packet that was read.
#pragma once

#include <cstdlib>

#include "game/net/FrameParser.h"

namespace game {

inline void Require(bool holds) {
    if (!holds) std::abort();
}

inline Bytes Written(NetPacket& packet) {
    ByteBuffer buffer(64);
    BinarySerializer writer;
    writer.m_data = &buffer;
    Require(packet.Write(writer) && packet.m_len == buffer.count);
    return buffer.ToArray();
}

// It can be written, and then reads the same.
inline void Check(NetPacket& packet) {
    const Bytes frame = Written(packet);
    std::unique_ptr<NetPacket> again = FrameParser::buildPacket(frame, packet.m_id);
    Require(again->m_valid && Written(*again) == frame);
}

}  // namespace game
