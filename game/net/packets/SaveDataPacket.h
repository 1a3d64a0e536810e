// SaveDataPacket: the player's save, both ways. Its fields are those of a SaveBlock.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

class SaveDataPacket final : public NetPacket {
public:
    SaveDataPacket() : NetPacket(PacketId::SaveDataQuenby) {}

    int32_t version = 0, timestamp = 0, generationCount = 0;
    int32_t saveDataLen = 0;
    Bytes saveData;
    int16_t hashLen = 0;
    Bytes hash;

private:
    void Fields(PacketFields& fields) override {
        fields(version, timestamp, generationCount);
        fields.Block(saveDataLen, saveData);
        fields.Block(hashLen, hash);
    }
};

}  // namespace game
