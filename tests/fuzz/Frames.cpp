// What the server sends, in pieces: the first byte says how long these are.
#include "tests/fuzz/PacketCheck.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    if (size == 0) return 0;
    const size_t piece = data[0] + size_t{1};
    game::ByteBuffer received(16);
    for (size_t at = 1; at < size; at += piece) {
        received.Append({data + at, std::min(piece, size - at)});
        auto rest = game::FrameParser::ParseFrames(received, 1 << 16, [](auto packet) { game::Check(*packet); });
        game::Require(received.arr.size() <= (1 << 16) + 2 * (piece + 16));
        if (rest.isBroken) break;
    }
    return 0;
}
