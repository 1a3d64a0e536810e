// InfoValuesPacket: one number and what it stands for.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

class InfoValuesPacket final : public NetPacket {
public:
    InfoValuesPacket() : NetPacket(PacketId::InfoValue) {}

    int16_t infoType = 0;  // 6: a new highscore, for the server; 8: the player's country as a PackedAsciiString, from it
    int64_t values = 0;

private:
    void Fields(PacketFields& fields) override { fields(infoType, values); }
};

}  // namespace game
