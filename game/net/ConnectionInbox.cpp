#include "game/net/ConnectionInbox.h"

#include <utility>

namespace game {

void ConnectionInbox::addMessage(ConnectionEventType type, int64_t data) {
    const std::lock_guard guard(eventLock);
    events.push_back({type, data});
}

void ConnectionInbox::addPacket(std::unique_ptr<NetPacket> packet) {
    const std::lock_guard guard(packetLock);
    packets.push_back(std::move(packet));
}

std::vector<ConnectionEvent> ConnectionInbox::TakeEvents() {
    const std::lock_guard guard(eventLock);
    return std::exchange(events, {});
}

std::vector<std::unique_ptr<NetPacket>> ConnectionInbox::TakePackets() {
    const std::lock_guard guard(packetLock);
    return std::exchange(packets, {});
}

}  // namespace game
