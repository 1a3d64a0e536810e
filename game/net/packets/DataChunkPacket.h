// DataChunkPacket: a part of something too long for one frame. All parts together are frames again.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

class DataChunkPacket final : public NetPacket {
public:
    DataChunkPacket() : NetPacket(PacketId::Large) {}

    int32_t dataRemaining = 0;  // bytes still to come after this part
    int32_t dataLen = 0;
    Bytes _data;

private:
    void Fields(PacketFields& fields) override {
        fields(dataRemaining);
        fields.Block(dataLen, _data);
    }
};

}  // namespace game
