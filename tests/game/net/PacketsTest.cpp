#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "game/net/FrameParser.h"
#include "game/net/PackedAsciiString.h"
#include "game/net/packets/AccountActionPacket.h"
#include "game/net/packets/BossDifficultyReplyPacket.h"
#include "game/net/packets/BossPassedPacket.h"
#include "game/net/packets/ClaimPromoCodeResponse.h"
#include "game/net/packets/ClientConfigsPacket.h"
#include "game/net/packets/DataChunkPacket.h"
#include "game/net/packets/DataFieldsResponsePacket.h"
#include "game/net/packets/HighscoresPacket.h"
#include "game/net/packets/InfoValuesPacket.h"
#include "game/net/packets/PingPacket.h"
#include "game/net/packets/PongPacket.h"
#include "game/net/packets/SaveChangesPacket.h"
#include "game/net/packets/SaveDataItemsPacket.h"
#include "game/net/packets/SaveDataPacket.h"
#include "game/net/packets/SessionInfoPacket.h"
#include "game/net/packets/SomeIdResolvePacket.h"
#include "game/net/packets/SomeLoginPacket.h"
#include "game/net/packets/StageValuesPacket.h"
#include "game/net/packets/UserDataBlocksPacket.h"
#include "game/net/packets/UserDataPacket.h"
#include "tests/game/net/Frame.h"

namespace game {
namespace {

template <class Packet>
std::unique_ptr<NetPacket> Make(const std::function<void(Packet&)>& fill = {}) {
    auto packet = std::make_unique<Packet>();
    if (fill) fill(*packet);
    return packet;
}

std::string Hex(const Bytes& bytes) {
    std::string text;
    for (uint8_t byte : bytes) text += fmt::format("{:02X}", byte);
    return text;
}

TEST(Packets, HaveTheirPlaceInTheProtocol) {
    struct {
        std::unique_ptr<NetPacket> packet;
        int id, length;
        bool isReceived;
    } cases[] = {
        {Make<PingPacket>(), 1, 22, true},
        {Make<PongPacket>(), 2, 22, true},
        {Make<SessionInfoPacket>(), 3, 24, true},
        {Make<AccountActionPacket>(), 4, 41, true},
        {Make<InfoValuesPacket>(), 9, 16, true},
        {Make<SomeLoginPacket>(), 15, 20, true},
        {Make<UserDataPacket>(), 18, 18, true},
        {Make<SaveChangesPacket>(), 19, 61, false},
        {Make<BossPassedPacket>(), 20, 192, false},
        {Make<StageValuesPacket>(), 21, 130, false},
        {Make<BossDifficultyReplyPacket>(), 22, 43, true},
        {Make<SaveDataItemsPacket>(), 23, 7, false},
        {Make<ClientConfigsPacket>(), 24, 7, true},
        {Make<DataChunkPacket>(), 25, 14, true},
        {Make<ClaimPromoCodeResponse>(), 26, 18, true},
        {Make<UserDataBlocksPacket>(), 27, 22, true},
        {Make<HighscoresPacket>(), 28, 41, true},
        {Make<SomeIdResolvePacket>(), 29, 11, true},
        {Make<DataFieldsResponsePacket>(), 30, 26, true},
        {Make<SaveDataPacket>(), 31, 24, true},
    };
    for (auto& [packet, id, length, isReceived] : cases) {
        const Bytes frame = Written(*packet);
        EXPECT_EQ(Hex(frame).substr(0, 12), fmt::format("{:08X}{:04X}", length, id));
        EXPECT_EQ(frame.size(), static_cast<size_t>(length)) << id;
        EXPECT_EQ(packet->m_len, length) << id;
        std::unique_ptr<NetPacket> read = FrameParser::buildPacket(frame, static_cast<PacketId>(id));
        ASSERT_EQ(read != nullptr, isReceived) << id;
        if (read) EXPECT_EQ(read->m_len, length) << id;
    }
}

// Numbers count up, so that each field shows its place and width.
TEST(Packets, HaveTheirFieldsInOrder) {
    struct {
        std::unique_ptr<NetPacket> packet;
        const char* body;
    } cases[] = {
        {Make<AccountActionPacket>(
             [](auto& p) { p.action = 1, p.puzzleId = 2, p.userId = 3, p.googleId = 4, p.facebookId = 5, p.pass = "aé"; }),
         "01 0000000000000002 0000000000000003 0000000000000004 0000000000000005 0004 6100E900"},
        {Make<SaveDataPacket>([](auto& p) {
             p.version = 1, p.timestamp = 2, p.generationCount = 3, p.saveData = {9}, p.hash = {7, 8};
         }),
         "00000001 00000002 00000003 00000001 09 0002 0708"},
        {Make<ClientConfigsPacket>([](auto& p) {
             p.numConfigs = 1, p.configs = {{1, 2, 3, 0, {9, 8}}, {}};
         }),
         "01 0001 0002 0003 00000002 0908"},
        {Make<DataChunkPacket>([](auto& p) { p.dataRemaining = 5, p._data = {9}; }), "00000005 00000001 09"},
        {Make<UserDataPacket>([](auto& p) {
             p.ints = {1}, p.longs = {2}, p.floats = {3}, p.doubles = {4};
             p.countMissions = p.countItems = 1;
             p.missions = {{5, 6, 7}};
             p.items = {{1, 2, 3, 4, 5, 6, 7, 8}};
         }),
         "0001 01 0001 02 0001 03 0001 04 0001 00000005 06 07 0001 3FF0000000000000 0000000000000002 03 0004 05 06 0007 "
         "00000008"},
        {Make<UserDataBlocksPacket>([](auto& p) {
             p.version = 9, p.ints = {1}, p.longs = {2}, p.characters = {3}, p.vehicles = {4}, p.mysteryBoxes = {5},
             p.extra = {6};
         }),
         "0009 0001 01 0001 02 0001 03 0001 04 0001 05 00000001 06"},
        {Make<SomeLoginPacket>([](auto& p) {
             p.someNetwork = SocialNetwork::Vantor, p.statusCode = 2, p.token = {3}, p.newPass = "a", p.newAccRowid = 4;
         }),
         "01 02 0001 03 0002 6100 0000000000000004"},
        {Make<SomeIdResolvePacket>([](auto& p) {
             p.someNetwork = SocialNetwork::Vantor, p.status = 2, p.countAccounts = 1, p.accounts = {{3, 1, 2}},
             p.someIds = {6, 7, 8};
         }),
         "01 02 01 0000000000000003 0001 02 0003 060708"},
        {Make<DataFieldsResponsePacket>([](auto& p) {
             p.requestType = 1, p.responseStatus = 2, p.userId = 3, p.text = "a", p.countDataFields = 1,
             p.dataFields = {{4, 0, {5}}};
         }),
         "00000001 00000002 0000000000000003 0002 6100 0001 00000004 00000001 05"},
        {Make<ClaimPromoCodeResponse>([](auto& p) { p.result = 1, p.waitSeconds = 2, p.code = "a", p.rewards = "b"; }),
         "00000001 00000002 0002 6100 0002 6200"},
        {Make<HighscoresPacket>([](auto& p) {
             p.offset = 1, p.count = 2, p.extraUserId = 3, p.extraRank = 4, p.extraScore = 5, p.extraName = "a";
             p.countHighscores = 1, p.highscores = {{6, 7, 8, 1, 2}}, p.nicks = {9, 10, 11}, p.status = 12, p.friendsOnly = 13;
         }),
         "00000001 00000002 0000000000000003 00000004 00000005 02 6100 00000001 0000000000000006 00000007 00000008 00000001 02 "
         "00000003 090A0B 0C 0D"},
        {Make<BossDifficultyReplyPacket>([](auto& p) {
             p.stageNumber = 1, p.handleStatus = 2, p.lowCountPassed = 3, p.lowCountTotal = 4, p.lowAvgPower = 1;
             p.highCountPassed = 5, p.highCountTotal = 6, p.highAvgPower = 2, p.currentPower = -2;
         }),
         "00000001 02 0003 0004 3FF0000000000000 0005 0006 4000000000000000 C000000000000000"},
    };
    for (auto& [packet, body] : cases) {
        const Bytes frame = Written(*packet);
        std::string expected = body;
        std::erase(expected, ' ');
        EXPECT_EQ(Hex(frame).substr(12), expected) << NameOf(packet->m_id);
        std::unique_ptr<NetPacket> read = FrameParser::buildPacket(frame, packet->m_id);
        EXPECT_EQ(Written(*read), frame) << NameOf(packet->m_id);
    }
}

TEST(Packets, AreRefusedWhenTheyDontFitTheirLengths) {
    struct {
        std::unique_ptr<NetPacket> packet;
        bool isSent;
    } cases[] = {
        {Make<AccountActionPacket>([](auto& p) { p.pass = std::string(16'383, 'a'); }), true},
        {Make<AccountActionPacket>([](auto& p) { p.pass = std::string(16'384, 'a'); }), false},
        {Make<HighscoresPacket>([](auto& p) { p.extraName = std::string(63, 'a'); }), true},
        {Make<HighscoresPacket>([](auto& p) { p.extraName = std::string(64, 'a'); }), false},
        {Make<UserDataBlocksPacket>([](auto& p) { p.vehicles = Bytes(32'768); }), false},
        {Make<UserDataBlocksPacket>([](auto& p) { p.extra = Bytes(32'768); }), true},
        {Make<SaveDataItemsPacket>([](auto& p) { p.numItems = 1; }), false},
        {Make<SaveDataItemsPacket>([](auto& p) { p.numItems = -1; }), false},
    };
    engine::LogCapture log;
    ByteBuffer buffer(64);
    BinarySerializer writer;
    writer.m_data = &buffer;
    PingPacket before;
    before.Write(writer);
    for (auto& [packet, isSent] : cases) {
        buffer.count = before.m_len;
        EXPECT_EQ(packet->Write(writer), isSent) << NameOf(packet->m_id);
        EXPECT_EQ(buffer.count, before.m_len + packet->m_len);
        EXPECT_EQ(packet->m_len > 0, isSent);
    }
    EXPECT_EQ(log.Count("isn't sent"), 5);
}

TEST(PackedAsciiStrings, HoldEightCharacters) {
    struct {
        int64_t value;
        const char* text;
    } cases[] = {{0, ""}, {0x4545, "EE"}, {0x4142434445464748, "HGFEDCBA"}, {0x413F, "?A"}};
    for (auto& [value, text] : cases) {
        EXPECT_EQ(PackedAsciiString::Decode(value), text);
        EXPECT_EQ(PackedAsciiString::Encode(text), value);
    }
    EXPECT_EQ(PackedAsciiString::Decode(0x4500), "");
    EXPECT_EQ(PackedAsciiString::Decode(-1), "????????");
    EXPECT_EQ(PackedAsciiString::Encode("HGFEDCBAxy"), 0x4142434445464748);
    EXPECT_EQ(PackedAsciiString::Encode("éA"), 0x413F);
}

}  // namespace
}  // namespace game
