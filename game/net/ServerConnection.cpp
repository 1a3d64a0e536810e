/*
 * Turns arriving bytes into packets for the inbox, and queued frames into bytes to send. Decrypt
 * adds plain bytes to the receive buffer, Parse cuts a buffer into packets, and Take passes these
 * to the inbox, except for the parts of large data. Those are gathered, with a ping asking for
 * each further one, and the whole goes through Parse again. Until BeginEncryption bytes pass
 * unchanged in both directions, afterwards through TLS.
 */
#include "game/net/ServerConnection.h"

#include <utility>

#include "engine/platform/TlsClient.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/net/FrameParser.h"
#include "game/net/packets/DataChunkPacket.h"
#include "game/net/packets/PingPacket.h"
#include "game/net/packets/PongPacket.h"

namespace game {

namespace {

constexpr int64_t LargePartSize = 10'240;  // what we ask for at a time

std::atomic<int> connectionCounter = 0;

}  // namespace

ServerConnection::ServerConnection(Target target, ServerTrust trust, std::shared_ptr<ConnectionInbox> inbox,
                                   int receiveBufferSize, int longestFrame)
    : target(std::move(target)),
      id(++connectionCounter),
      trust(std::move(trust)),
      inbox(std::move(inbox)),
      receiveBuffer(receiveBufferSize),
      longestFrame(longestFrame) {}

ServerConnection::~ServerConnection() {
    if (isZombie) socket.Leave();
}

void ServerConnection::zombify() {
    isZombie = true;
    stop();
}

void ServerConnection::BeginEncryption() {
    // The callback holds this, so the connection must stay at its address for as long as tls may
    // call it.
    tls = std::make_unique<engine::TlsClient>(target.host,
                                              [this](const engine::PeerCertificate& peer) { return trust.IsServer(peer); });
}

void ServerConnection::LogRefusal() const {
    DebugLog::Log("ServerConnection", DebugLevel::DNetwork, "no encryption with {} {}: {}", target.ip, target.port, tls->Error());
}

bool ServerConnection::Decrypt(std::span<const uint8_t> arrived) {
    const int before = receiveBuffer.count;
    if (tls) {
        tls->Receive(arrived);
        receiveBuffer.AddCount(static_cast<int>(tls->Read(std::span(receiveBuffer.arr).subspan(static_cast<size_t>(before)))));
    } else {
        receiveBuffer.Append(arrived);
    }
    // False is no failure: a handshake message or half a TLS record brings no plain bytes yet.
    return receiveBuffer.count > before;
}

void ServerConnection::Queue(std::span<const uint8_t> frames) {
    const std::lock_guard guard(queueLock);
    sendQueue.insert(sendQueue.end(), frames.begin(), frames.end());
}

Bytes ServerConnection::EncryptQueue() {
    Bytes frames;
    {
        // The lock covers just the swap, so whoever queues frames needn't wait for the encryption.
        const std::lock_guard guard(queueLock);
        frames.swap(sendQueue);
    }
    if (!tls) return frames;
    // Done with an empty queue too, since TLS has messages of its own to send, such as those of
    // the handshake.
    tls->Write(frames);
    return tls->TakeOutput();
}

void ServerConnection::Parse(ByteBuffer& received, int longestFrame, bool isLargeData) {
    const FrameParser::Rest rest = FrameParser::ParseFrames(
        received, longestFrame, [&](std::unique_ptr<NetPacket> packet) { Take(std::move(packet), isLargeData); });
    if (rest.isBroken) state = ConnectionState::Disconnected;
    if (rest.missing > 0) inbox->addMessage(ConnectionEventType::WaitingForMoreData, rest.missing);
}

void ServerConnection::Take(std::unique_ptr<NetPacket> packet, bool isLargeData) {
    if (state != ConnectionState::Encrypted) return;  // given up meanwhile
    timeSinceLastAlive = 0;
    inbox->ticksLastAliveClient = TimeTools::getTicks();
    if (packet->m_id == PacketId::Large) {
        if (isLargeData) throw std::runtime_error("parts within parts");
        return handleLargePacket(static_cast<const DataChunkPacket&>(*packet));
    }
    if (packet->m_id == PacketId::Pong) {
        const int64_t ticks = static_cast<const PongPacket&>(*packet).ticks;
        // Smaller values are commands, not times, so no duration can be taken from them. The
        // packet still goes to the inbox.
        if (ticks >= PacketPingValidTicksMin) {
            const int64_t passed = TimeTools::getTicks() - ticks;
            // 450'000 ticks give a lastPing of 45, while the event carries the undivided ticks.
            lastPing = passed / 10'000;
            inbox->addMessage(ConnectionEventType::Ping, passed);
        }
    }
    inbox->addPacket(std::move(packet));
}

bool ServerConnection::sendPingDirect(int64_t ticks, int64_t ticksServer) {
    if (!inbox->canSendPackets) return false;
    PingPacket ping;
    ping.ticks = ticks;
    ping.ticksServer = ticksServer;
    ByteBuffer frame(32);
    BinarySerializer writer;
    writer.m_data = &frame;
    ping.Write(writer);
    return send(std::span(frame.arr).first(static_cast<size_t>(frame.count)));
}

void ServerConnection::handleLargePacket(const DataChunkPacket& part) {
    // The sum stays the same from part to part: 25'000 bytes are 14'760 + 10'240 + 0 at first,
    // then 4'520 + 10'240 + 10'240. It is taken in 64 bits and checked before it sets the size of
    // the buffer.
    const int64_t total = int64_t{part.dataRemaining} + part.dataLen + (largeData ? largeData->count : 0);
    if (part.dataRemaining < 0 || total > FrameParser::maxFrameLen) throw std::runtime_error("parts of too much data");
    // An empty part brings the end no nearer, and asking again could go on forever. Only the first
    // may be empty.
    if (largeData && part.dataRemaining > 0 && part.dataLen == 0) throw std::runtime_error("parts without an end");
    if (!largeData) {
        largeData.emplace(static_cast<int>(total));
        // Slower after lost downloads: 3 of them give 300, 10 or more give 1000.
        sleepAfterSend = std::min(100 * inbox->countDownloadsLost, 1000);
    }
    largeData->Append(part._data);
    if (part.dataRemaining > 0) {
        // The number of bytes wanted travels in the field for the server's ticks.
        sendPingDirect(PingTicks_sendMoreLargePacketData, LargePartSize);
        inbox->addMessage(ConnectionEventType::WaitingForMoreData, part.dataRemaining);
        return;
    }
    // Moved out before parsing, so that largeData is free for the next download even if Parse
    // throws.
    ByteBuffer whole = std::move(*largeData);
    largeData.reset();
    sleepAfterSend = 0;
    inbox->countDownloadsLost = 0;
    Parse(whole, FrameParser::maxFrameLen, true);
}

}  // namespace game
