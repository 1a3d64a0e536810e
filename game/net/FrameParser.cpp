/*
 * Walks through a receive buffer frame by frame: length and id are read from the front, a packet
 * of the matching class is made and reads itself from the frame, and what passes the checks goes
 * to the caller's function. The bytes of an unfinished frame are moved to the front of the buffer,
 * which grows if the frame needs it, so that the next receive can append to them. A length out of
 * range or an exception marks the stream as broken and empties the buffer.
 */
#include "game/net/FrameParser.h"

#include "engine/core/Log.h"
#include "game/net/packets/AccountActionPacket.h"
#include "game/net/packets/BossDifficultyReplyPacket.h"
#include "game/net/packets/ClaimPromoCodeResponse.h"
#include "game/net/packets/ClientConfigsPacket.h"
#include "game/net/packets/DataChunkPacket.h"
#include "game/net/packets/DataFieldsResponsePacket.h"
#include "game/net/packets/HighscoresPacket.h"
#include "game/net/packets/InfoValuesPacket.h"
#include "game/net/packets/PingPacket.h"
#include "game/net/packets/PongPacket.h"
#include "game/net/packets/SaveDataPacket.h"
#include "game/net/packets/SessionInfoPacket.h"
#include "game/net/packets/SomeIdResolvePacket.h"
#include "game/net/packets/SomeLoginPacket.h"
#include "game/net/packets/UserDataBlocksPacket.h"
#include "game/net/packets/UserDataPacket.h"

namespace game {

namespace {

std::unique_ptr<NetPacket> MakePacket(PacketId id) {
    switch (id) {
        case PacketId::Ping:
            return std::make_unique<PingPacket>();
        case PacketId::Pong:
            return std::make_unique<PongPacket>();
        case PacketId::Version:
            return std::make_unique<SessionInfoPacket>();
        case PacketId::LoginClient:
            return std::make_unique<AccountActionPacket>();
        case PacketId::InfoValue:
            return std::make_unique<InfoValuesPacket>();
        case PacketId::SomeLogin:
            return std::make_unique<SomeLoginPacket>();
        case PacketId::SaveData:
            return std::make_unique<UserDataPacket>();
        case PacketId::GetBossDifficultyReply:
            return std::make_unique<BossDifficultyReplyPacket>();
        case PacketId::ClientConfigs:
            return std::make_unique<ClientConfigsPacket>();
        case PacketId::Large:
            return std::make_unique<DataChunkPacket>();
        case PacketId::ClaimPromoCode:
            return std::make_unique<ClaimPromoCodeResponse>();
        case PacketId::SaveDataOstrel:
            return std::make_unique<UserDataBlocksPacket>();
        case PacketId::GetHighscores:
            return std::make_unique<HighscoresPacket>();
        case PacketId::ResolveSomeId:
            return std::make_unique<SomeIdResolvePacket>();
        case PacketId::GDPRRequest:
            return std::make_unique<DataFieldsResponsePacket>();
        case PacketId::SaveDataQuenby:
            return std::make_unique<SaveDataPacket>();
        default:
            return nullptr;
    }
}

BinarySerializer ReaderOf(std::span<const uint8_t> bytes) {
    BinarySerializer reader;
    reader.m_readData = bytes;
    reader.m_length = static_cast<int>(bytes.size());
    return reader;
}

void MakeRoom(ByteBuffer& buffer, size_t frame, int largestFrame) {
    // Starts from at least minLen, so that doubling also works for an empty buffer. 307,200 bytes
    // for a frame of 1,000,000 become 614,400, then 1,228,800; the cap at largestFrame still fits
    // the frame, because ParseFrames has checked its length.
    size_t capacity = std::max<size_t>(buffer.arr.size(), NetPacket::minLen);
    while (capacity < frame) capacity *= 2;
    if (capacity > buffer.arr.size()) buffer.Grow(std::min(capacity, static_cast<size_t>(largestFrame)));
}

}  // namespace

std::unique_ptr<NetPacket> FrameParser::buildPacket(std::span<const uint8_t> frame, PacketId id) {
    std::unique_ptr<NetPacket> packet = MakePacket(id);
    if (!packet) return nullptr;
    BinarySerializer reader = ReaderOf(frame);
    // The result isn't judged here: whoever calls must look at m_valid and m_len.
    packet->Read(reader);
    return packet;
}

FrameParser::Rest FrameParser::ParseFrames(ByteBuffer& received, int largestFrame, const PacketTaker& take) {
    Rest rest;
    // These bytes are a view into the buffer, so take must not change received while frames are
    // being read.
    std::span<const uint8_t> bytes = std::span(received.arr).first(static_cast<size_t>(received.count));
    size_t next = 0;  // length of the frame that has begun
    try {
        while (bytes.size() >= NetPacket::minLen) {
            BinarySerializer header = ReaderOf(bytes);
            const int length = header.ReadInt();
            const auto id = static_cast<PacketId>(header.ReadShort());
            // The length counts the whole frame with its header. One below minLen must not pass: 0
            // would keep the loop at the same place for ever.
            if (length < NetPacket::minLen || length > largestFrame) {
                rest.isBroken = true;
                break;
            }
            next = static_cast<size_t>(length);
            if (next > bytes.size()) {
                rest.missing = static_cast<int>(next - bytes.size());
                break;
            }
            std::unique_ptr<NetPacket> packet = buildPacket(bytes.first(next), id);
            if (packet && packet->m_valid && packet->m_len == length) take(std::move(packet));
            // A dropped frame is stepped over like a taken one, which keeps the next header in its
            // place.
            bytes = bytes.subspan(next);
        }
    } catch (...) {
        engine::Log::CurrentException("reading what the server sent");
        rest.isBroken = true;
    }
    if (rest.isBroken) {
        // Packets that were handed over before the break stay with the caller.
        received.count = 0;
        return {.isBroken = true};
    }
    // Source and target may overlap, which memcpy doesn't allow.
    if (!bytes.empty()) std::memmove(received.arr.data(), bytes.data(), bytes.size());
    received.count = static_cast<int>(bytes.size());
    // Growing may replace the array, so it waits until bytes is no longer needed.
    if (rest.missing > 0) MakeRoom(received, next, largestFrame);
    return rest;
}

}  // namespace game
