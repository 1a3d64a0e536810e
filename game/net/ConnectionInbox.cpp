/*
 * Holds events and packets in two queues, each under a lock of its own, so that connections can
 * add while the main thread takes. Taking swaps the queue for an empty one, which keeps the lock
 * short.
 */
#include "game/net/ConnectionInbox.h"

#include <utility>

namespace game {

constexpr size_t MostPackets = 1000;
constexpr int64_t MostBytes = 16 << 20;

void ConnectionInbox::addMessage(ConnectionEventType type, int64_t data) {
    const std::lock_guard guard(eventLock);
    events.push_back({type, data});
}

void ConnectionInbox::addPacket(std::unique_ptr<NetPacket> packet) {
    const std::lock_guard guard(packetLock);
    packetBytes += packet->m_len;
    packets.push_back(std::move(packet));
}

bool ConnectionInbox::IsFull() {
    const std::lock_guard guard(packetLock);
    // Either limit is enough. addPacket doesn't check them, so the receiver must ask first.
    return packets.size() >= MostPackets || packetBytes >= MostBytes;
}

std::vector<ConnectionEvent> ConnectionInbox::TakeEvents() {
    const std::lock_guard guard(eventLock);
    return std::exchange(events, {});
}

std::vector<std::unique_ptr<NetPacket>> ConnectionInbox::TakePackets() {
    const std::lock_guard guard(packetLock);
    packetBytes = 0;
    return std::exchange(packets, {});
}

}  // namespace game
