// The fields of one packet from the server. The first byte is its id.
#include "tests/fuzz/PacketCheck.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    if (size == 0) return 0;
    game::Bytes frame(game::NetPacket::minLen);
    frame.insert(frame.end(), data + 1, data + size);
    const auto packet = game::FrameParser::buildPacket(frame, static_cast<game::PacketId>(data[0]));
    if (packet && packet->m_valid) game::Check(*packet);
    return 0;
}
