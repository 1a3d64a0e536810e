// SomeLoginPacket: a login by an account of another network, and the server's answer.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"
#include "game/net/packets/SocialNetwork.h"

namespace game {

class SomeLoginPacket final : public NetPacket {
public:
    SomeLoginPacket() : NetPacket(PacketId::SomeLogin) {}

    SocialNetwork someNetwork = SocialNetwork::None;
    int8_t statusCode = 0;
    int16_t tokenLen = 0;
    Bytes token;
    int16_t newPassLen = 0;
    std::string newPass;
    int64_t newAccRowid = 0;

private:
    void Fields(PacketFields& fields) override {
        fields(someNetwork, statusCode);
        fields.Block(tokenLen, token);
        fields.Text(newPassLen, newPass);
        fields(newAccRowid);
    }
};

}  // namespace game
