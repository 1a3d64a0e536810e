// FrameParser: turns the bytes that a connection has received into packets.
//
//     ByteBuffer received(307200);
//     while (int n = socket.Receive(std::span(received.arr).subspan(received.count))) {
//         received.AddCount(n);
//         auto rest = FrameParser::ParseFrames(received, FrameParser::maxFrameLen, [&](auto packet) { ... });
//         if (rest.isBroken) return Disconnect();
//     }
//
// A frame that holds no packet that the game knows, or one that doesn't fill it exactly, is dropped without a word.
#pragma once

#include <functional>
#include <memory>

#include "game/net/NetPacket.h"

namespace game {

class FrameParser {
public:
    static constexpr int maxFrameLen = 10'485'759;

    struct Rest {
        int missing = 0;        // bytes of a frame that has begun, once its length is known
        bool isBroken = false;  // no frame has such a length, or a packet couldn't be taken: the stream makes no sense any more
    };
    using PacketTaker = std::function<void(std::unique_ptr<NetPacket>)>;

    // Takes all whole frames out of the buffer, in order, and makes room in it for the rest of the last one. A broken stream
    // leaves it empty.
    static Rest ParseFrames(ByteBuffer& received, int largestFrame, const PacketTaker& take);

    // None for an id that the server never sends.
    static std::unique_ptr<NetPacket> buildPacket(std::span<const uint8_t> frame, PacketId id);
};

}  // namespace game
