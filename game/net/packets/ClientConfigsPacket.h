// ClientConfigsPacket: configurations that replace those of the game; sent without data, it asks for them.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

struct ClientConfigEntry {
    int16_t version = 0, _id = 0, configType = 0;
    int32_t dataLen = 0;
    Bytes _data;

    void Fields(PacketFields& fields) {
        fields(version, _id, configType);
        fields.Block(dataLen, _data);
    }
};

class ClientConfigsPacket final : public NetPacket {
public:
    ClientConfigsPacket() : NetPacket(PacketId::ClientConfigs) {}

    int8_t numConfigs = 0;
    std::vector<ClientConfigEntry> configs;

private:
    void Fields(PacketFields& fields) override { fields.List(numConfigs, configs, 10); }
};

}  // namespace game
