// SessionInfoPacket: the first packet each way, before a login.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

class SessionInfoPacket final : public NetPacket {
public:
    SessionInfoPacket() : NetPacket(PacketId::Version) {}

    int16_t version = 0;  // of the protocol
    int64_t ticksServer = 0, sessionToken = 0;

private:
    void Fields(PacketFields& fields) override { fields(version, ticksServer, sessionToken); }
};

}  // namespace game
