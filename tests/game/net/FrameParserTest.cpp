/*
 * Feeds bytes to FrameParser the way a connection would and looks at which packets come out. One
 * buffer collects what arrives, and ParseFrames takes the complete frames from it and leaves the
 * rest for the next call. The tests tell two kinds of trouble apart: a bad body costs just its own
 * frame, while an impossible length or a failing receiver breaks the stream and empties the
 * buffer.
 */
#include "game/net/FrameParser.h"

#include <gmock/gmock.h>

#include "engine/core/Log.h"
#include "game/net/packets/DataChunkPacket.h"
#include "game/net/packets/PingPacket.h"
#include "tests/game/net/Frame.h"

namespace game {
namespace {

using testing::ElementsAre;

struct Frames : testing::Test {
    ByteBuffer received{64};
    std::vector<PacketId> taken;

    // What is left of an unfinished frame stays in received, so calls build on each other within a
    // test.
    FrameParser::Rest Receive(const Bytes& bytes, int largestFrame = FrameParser::maxFrameLen) {
        received.Append(bytes);
        return FrameParser::ParseFrames(received, largestFrame, [&](auto packet) { taken.push_back(packet->m_id); });
    }
};

TEST_F(Frames, AreTakenInOrderHoweverTheyArrive) {
    Bytes stream;
    for (const Bytes& frame : {Frame(PacketId::Ping, Bytes(16)), Frame(PacketId::Version, Bytes(18)),
                               Frame(PacketId::InfoValue, Bytes(10)), Frame(PacketId::Pong, Bytes(16))})
        stream.insert(stream.end(), frame.begin(), frame.end());
    // The stream has 22 + 24 + 16 + 22 = 84 bytes. Pieces of 5 cut through the 6 bytes of length
    // and id, those of 23 reach one byte into the second frame.
    for (size_t piece : {1ul, 5ul, 23ul, stream.size()}) {
        taken.clear();
        for (size_t at = 0; at < stream.size(); at += piece) {
            size_t end = std::min(at + piece, stream.size());
            EXPECT_FALSE(Receive(Bytes(stream.begin() + at, stream.begin() + end)).isBroken);
        }
        EXPECT_THAT(taken, ElementsAre(PacketId::Ping, PacketId::Version, PacketId::InfoValue, PacketId::Pong)) << piece;
        EXPECT_EQ(received.count, 0);
    }
}

TEST_F(Frames, ThatHoldSomethingElseAreDroppedAndTheNextIsRead) {
    // The fields before the text, all zero. The text follows with a length of two bytes, high byte
    // first.
    const Bytes login(33);
    auto loginWith = [&](std::initializer_list<uint8_t> rest) {
        Bytes body = login;
        body.insert(body.end(), rest);
        return Frame(PacketId::LoginClient, body);
    };
    // The length in each header is right, so the parser can find the next frame whatever the body
    // holds. Counts and lengths are signed: 0x80 is -128, 0xFFFE is -2.
    struct {
        const char* what;
        Bytes frame;
        bool isTaken;
    } cases[] = {
        {"no body", Frame(PacketId::Ping, {}), false},
        {"too much", Frame(PacketId::Ping, Bytes(24)), false},
        {"too little, but enough for a later, smaller field", Frame(PacketId::ClaimPromoCode, Bytes(6)), false},
        {"only sent, never received", Frame(PacketId::LoginServer, Bytes(16)), false},
        {"no such id", Frame(PacketId::MAX, {}), false},
        {"a text of -1 bytes", loginWith({0xFF, 0xFF}), false},
        {"a text without its end", loginWith({0, 4, 'a', 0}), false},
        {"an empty text", loginWith({0, 0}), true},
        {"a text", loginWith({0, 2, 'a', 0}), true},
        {"-128 configurations", Frame(PacketId::ClientConfigs, {0x80}), false},
        {"no configurations", Frame(PacketId::ClientConfigs, {0}), true},
        {"a configuration of 2 GB", Frame(PacketId::ClientConfigs, {1, 0, 1, 0, 1, 0, 1, 0x7F, 0xFF, 0xFF, 0xFF}), false},
        {"a save with a hash of -2 bytes",
         Frame(PacketId::SaveDataQuenby, {0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 0, 0xFF, 0xFE}), false},
    };
    for (auto& [what, frame, isTaken] : cases) {
        taken.clear();
        EXPECT_FALSE(Receive(frame).isBroken) << what;
        // This one is read only if the frame before it was removed to its last byte.
        Receive(Frame(PacketId::Pong, Bytes(16)));
        EXPECT_EQ(taken.size(), isTaken ? 2u : 1u) << what;
        EXPECT_EQ(taken.back(), PacketId::Pong) << what;
    }
}

TEST_F(Frames, LongOnesGetTheRoomThatTheyNeed) {
    Bytes body(400'000 - NetPacket::minLen);
    // Bytes 4 to 7 hold 0x00061A72 = 399986, which is the body of 399994 less the 8 bytes up to
    // here.
    body[5] = 0x06, body[6] = 0x1A, body[7] = 0x72;  // 399986 bytes of a part, nothing after it
    const Bytes frame = Frame(PacketId::Large, body);
    received = ByteBuffer(307'200);
    EXPECT_EQ(Receive(Bytes(frame.begin(), frame.begin() + 300'000)).missing, 100'000);
    // 400,000 bytes don't fit into 307,200, so the room is doubled as soon as the length is known,
    // before the rest arrives.
    EXPECT_EQ(received.arr.size(), 614'400u);
    EXPECT_EQ(Receive(Bytes(frame.begin() + 300'000, frame.end())).missing, 0);
    EXPECT_THAT(taken, ElementsAre(PacketId::Large));
}

TEST_F(Frames, OfImpossibleLengthsBreakTheStream) {
    struct {
        int length;
        bool isBroken;
    } cases[] = {{-1, true}, {0, true}, {5, true}, {6, false}, {10'485'759, false}, {10'485'760, true}, {INT32_MAX, true}};
    for (auto [length, isBroken] : cases) {
        // Frame adds the difference to minLen, so the header says exactly length, with no body
        // behind it.
        EXPECT_EQ(Receive(Frame(PacketId::Ping, {}, length - NetPacket::minLen)).isBroken, isBroken) << length;
        // A length from the wire must not make the buffer grow past the largest frame.
        EXPECT_LE(received.arr.size(), 10'485'759u);
        if (isBroken) EXPECT_EQ(received.count, 0);
        // A length of 10,485,759 is allowed and leaves its 6 bytes waiting, which would spoil the
        // next case.
        received.count = 0;
    }
    // The frame is 22 bytes long, one more than this caller allows.
    EXPECT_TRUE(Receive(Frame(PacketId::Ping, Bytes(16)), 21).isBroken);
}

TEST_F(Frames, BreakTheStreamWhenTheyCantBeTaken) {
    engine::LogCapture log;
    received.Append(Frame(PacketId::Ping, Bytes(16)));
    // The exception doesn't reach the caller: it is logged once and reported as a broken stream.
    auto rest = FrameParser::ParseFrames(received, 100, [](auto) { throw std::runtime_error("no room"); });
    EXPECT_TRUE(rest.isBroken);
    EXPECT_EQ(received.count, 0);
    EXPECT_EQ(log.Count("no room"), 1);
}

}  // namespace
}  // namespace game
