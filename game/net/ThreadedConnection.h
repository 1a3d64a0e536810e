// ThreadedConnection: one attempt to reach the game's server, and the connection that comes of it. It runs on two threads of its
// own, one that connects and receives and one that sends.
//
//     auto connection = ThreadedConnection::Start({.ip = "192.0.2.33", .port = 9051, .host = "play.example.org"}, trust, inbox);
//     ...
//     if (connection->state == ConnectionState::Encrypted) connection->send(frames);
//     ...
//     connection->stop();
//
// What it hears goes to the inbox. It holds itself while its threads run: whoever lets go of it stops it first.
#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "engine/platform/ManualEvent.h"
#include "engine/platform/Socket.h"
#include "game/net/ConnectionInbox.h"
#include "game/net/ServerTrust.h"

namespace engine {
class TlsClient;
}

namespace game {

class DataChunkPacket;

// Stopped: its threads have ended, too.
ENGINE_ENUM(ConnectionState, int32_t, NotConnected = 0, Stopped, ResolvingDNS, NoPolicy, GotPolicy, Connecting, Handshake,
            Encrypted, Disconnected)

class ThreadedConnection : public std::enable_shared_from_this<ThreadedConnection> {
public:
    // Pings with fewer ticks are commands.
    static constexpr int64_t PacketPingValidTicksMin = 10'000'000;
    static constexpr int64_t PingTicks_sendMoreLargePacketData = 1;

    struct Target {
        std::string ip;
        uint16_t port = 0;
        std::string host;             // whose certificate it must show
        int simulateDelayMillis = 0;  // before each step and each sending
    };
    static std::shared_ptr<ThreadedConnection> Start(Target target, ServerTrust trust, std::shared_ptr<ConnectionInbox> inbox);
    ~ThreadedConnection();

    const Target target;
    const int id;

    std::atomic<ConnectionState> state = ConnectionState::NotConnected;
    std::atomic<int64_t> ticksStart = 0;
    std::atomic<int64_t> lastPing = 0;  // milliseconds until the last answer
    // Seconds, counted by the client. The connection sets the second one back with each packet.
    float timeSinceLastPingAttempt = 0;
    std::atomic<float> timeSinceLastAlive = 0;

    // Whole frames, to be sent soon. False unless it is encrypted. Any thread.
    bool send(std::span<const uint8_t> frames);
    // Ends both threads soon, without waiting for them. Any thread.
    void stop();

private:
    ThreadedConnection(Target target, ServerTrust trust, std::shared_ptr<ConnectionInbox> inbox);

    void Run();
    // False when the connection was stopped meanwhile.
    bool Advance(ConnectionState from, ConnectionState to) { return state.compare_exchange_strong(from, to); }
    bool Connect();
    bool Handshake();
    void Receive();
    void Parse(ByteBuffer& received, bool isLargeData);
    void Take(std::unique_ptr<NetPacket> packet, bool isLargeData);
    void handleLargePacket(const DataChunkPacket& part);
    void SendQueued();
    void Delay() const;

    const ServerTrust trust;
    const std::shared_ptr<ConnectionInbox> inbox;
    engine::ManualEvent stopped, sendSignal;
    engine::Socket socket;

    std::mutex tlsLock;
    std::unique_ptr<engine::TlsClient> tls;

    std::mutex queueLock;
    Bytes sendQueue;
    std::atomic<int> sleepAfterSend = 0;  // milliseconds

    // Of the receiving thread.
    ByteBuffer receiveBuffer{307'200};
    std::optional<ByteBuffer> largeData;  // the parts so far of something too long for one frame
};

}  // namespace game
