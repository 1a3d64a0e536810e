// ServerConnection: one attempt to reach the game's server, and the connection that comes of it. What it hears goes to the inbox.
//
//     std::shared_ptr<ServerConnection> connection = ThreadedConnection::Start(target, trust, inbox);
//     ...
//     connection->tick(seconds);  // each frame
//     if (connection->state == ConnectionState::Encrypted) connection->send(frames);
//     ...
//     connection->stop();
//
// There are two kinds. A ThreadedConnection has threads of its own, an AsyncConnection borrows a worker now and then.
#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "engine/platform/Socket.h"
#include "game/net/ConnectionInbox.h"
#include "game/net/ServerTrust.h"

namespace engine {
class TlsClient;
}

namespace game {

class DataChunkPacket;

// Stopped: nothing of it goes on any more.
ENGINE_ENUM(ConnectionState, int32_t, NotConnected = 0, Stopped, ResolvingDNS, NoPolicy, GotPolicy, Connecting, Handshake,
            Encrypted, Disconnected)

class ServerConnection {
public:
    // Pings with fewer ticks are commands.
    static constexpr int64_t PacketPingValidTicksMin = 10'000'000;
    static constexpr int64_t PingTicks_sendMoreLargePacketData = 1, PingTicks_closeConnection = 2;

    struct Target {
        std::string ip;
        uint16_t port = 0;
        std::string host;             // whose certificate it must show
        int simulateDelayMillis = 0;  // before each step and each sending of a ThreadedConnection
        bool useTls = true;           // false: nothing is encrypted, and it doesn't matter who is there
    };
    virtual ~ServerConnection();

    const Target target;
    const int id;

    std::atomic<ConnectionState> state = ConnectionState::NotConnected;
    std::atomic<int64_t> ticksStart = 0;
    std::atomic<int64_t> lastPing = 0;  // milliseconds until the last answer
    // Seconds. The client sets the first one back; the second one begins anew with each packet.
    float timeSinceLastPingAttempt = 0;
    std::atomic<float> timeSinceLastAlive = 0;

    // Main thread.
    virtual void tick(float /*deltaTime*/) {}
    // Whole frames, to be sent soon. False unless it is encrypted. Any thread.
    virtual bool send(std::span<const uint8_t> frames) = 0;
    // A ping beside all that the game has to say. False until the server wants to hear of us. Any thread.
    bool sendPingDirect(int64_t ticks, int64_t ticksServer);
    // Ends it soon, without waiting for it. What was sent before still leaves, if it can at once. Any thread.
    virtual void stop() = 0;
    // The same, but the server doesn't notice: as when the network is gone.
    void zombify();

protected:
    ServerConnection(Target target, ServerTrust trust, std::shared_ptr<ConnectionInbox> inbox, int receiveBufferSize,
                     int longestFrame);

    // False when the connection was stopped meanwhile.
    bool Advance(ConnectionState from, ConnectionState to) { return state.compare_exchange_strong(from, to); }

    void BeginEncryption();
    void LogRefusal() const;
    // Decrypts what has arrived into the receive buffer. False when that gave nothing more: as long as it does, there may be some
    // left, for which it is called again without anything new.
    bool Decrypt(std::span<const uint8_t> arrived);
    // What the receive buffer holds.
    void Parse() { Parse(receiveBuffer, longestFrame, false); }

    void Queue(std::span<const uint8_t> frames);
    // All that wait to be sent, encrypted. Also without frames there may be something: the encryption has answers of its own.
    Bytes EncryptQueue();

    const ServerTrust trust;
    const std::shared_ptr<ConnectionInbox> inbox;
    engine::Socket socket;
    std::unique_ptr<engine::TlsClient> tls;  // none without encryption. For one thread at a time
    std::atomic<int> sleepAfterSend = 0;     // milliseconds
    std::atomic<bool> isZombie = false;

private:
    void Parse(ByteBuffer& received, int longestFrame, bool isLargeData);
    void Take(std::unique_ptr<NetPacket> packet, bool isLargeData);
    void handleLargePacket(const DataChunkPacket& part);

    ByteBuffer receiveBuffer;
    const int longestFrame;
    std::mutex queueLock;
    Bytes sendQueue;
    std::optional<ByteBuffer> largeData;  // the parts so far of something too long for one frame
};

}  // namespace game
