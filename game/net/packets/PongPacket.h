// PongPacket: the answer to a ping.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

class PongPacket final : public NetPacket {
public:
    PongPacket() : NetPacket(PacketId::Pong) {}

    int64_t ticks = 0;        // those of the ping
    int64_t ticksServer = 0;  // the server's time: 100 ns since 1970, UTC

private:
    void Fields(PacketFields& fields) override { fields(ticks, ticksServer); }
};

}  // namespace game
