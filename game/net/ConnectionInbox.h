// ConnectionInbox: what the connections have to tell the main thread. They share it with whoever reads it, so that one that is
// given up may go on talking.
#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <vector>

#include "game/foundation/tools/TimeTools.h"
#include "game/net/NetPacket.h"

namespace game {

// Data of Encrypted: ticks when the connection was begun. Of Ping: ticks until the answer. Of WaitingForMoreData: bytes.
ENGINE_ENUM(ConnectionEventType, int32_t, None = 0, Encrypted, Disconnected, VersionOk, Ping, ConnectOkStartHandshake,
            WaitingForMoreData, UpdateRequired, UdpReply)

struct ConnectionEvent {
    ConnectionEventType myType = ConnectionEventType::None;
    int64_t data = 0;
};

class ConnectionInbox {
public:
    // Any thread.
    void addMessage(ConnectionEventType type, int64_t data = 0);
    void addPacket(std::unique_ptr<NetPacket> packet);
    // The main thread has fallen behind: whoever receives waits for it, and so does the server in the end.
    bool IsFull();

    // All since the last call, in the order in which they came.
    std::vector<ConnectionEvent> TakeEvents();
    std::vector<std::unique_ptr<NetPacket>> TakePackets();

    // The server has given the player's save: from then on it wants to hear of us.
    std::atomic<bool> canSendPackets = false;
    // When the server was heard last, or the program began.
    std::atomic<int64_t> ticksLastAliveClient = TimeTools::getTicks();
    // Downloads of the configuration that were cut off since the last whole one. The more, the slower the next asks for its
    // parts.
    std::atomic<int> countDownloadsLost = 0;

private:
    std::mutex eventLock, packetLock;
    std::vector<ConnectionEvent> events;
    std::vector<std::unique_ptr<NetPacket>> packets;
    int64_t packetBytes = 0;
};

}  // namespace game
