// PingPacket: asks the server for a sign of life, or tells it to go on sending.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

class PingPacket final : public NetPacket {
public:
    PingPacket() : NetPacket(PacketId::Ping) {}

    int64_t ticks = 0, ticksServer = 0;

private:
    void Fields(PacketFields& fields) override { fields(ticks, ticksServer); }
};

}  // namespace game
