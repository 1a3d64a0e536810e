/*
 * Measures how fast FrameParser cuts a full buffer into packets.
 */
#include <benchmark/benchmark.h>

#include "game/net/FrameParser.h"
#include "game/net/packets/PingPacket.h"

namespace game {
namespace {

// A full buffer of the smallest packets that the server sends.
void ParseFrames(benchmark::State& state) {
    ByteBuffer frames(307'200);
    BinarySerializer writer;
    writer.m_data = &frames;
    PingPacket ping;
    while (frames.count + 22 <= 307'200) ping.Write(writer);
    ByteBuffer received = frames;
    int64_t taken = 0;
    for (auto _ : state) {
        // Only the count is put back, not the bytes, so no copying is measured.
        received.count = frames.count;
        FrameParser::ParseFrames(received, FrameParser::maxFrameLen, [&](auto packet) { taken += packet->m_len; });
    }
    // The lengths of the packets have to add up to the whole buffer in every round.
    if (taken != state.iterations() * frames.count) state.SkipWithError("a frame was dropped");
    state.SetBytesProcessed(taken);
}
BENCHMARK(ParseFrames);

}  // namespace
}  // namespace game
