// AccountActionPacket: a login, a new account, and what the server says to them.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

class AccountActionPacket final : public NetPacket {
public:
    AccountActionPacket() : NetPacket(PacketId::LoginClient) {}

    int8_t action = 0;
    int64_t puzzleId = 0, userId = 0, googleId = 0, facebookId = 0;
    int16_t passLen = 0;
    std::string pass;

private:
    void Fields(PacketFields& fields) override {
        fields(action, puzzleId, userId, googleId, facebookId);
        fields.Text(passLen, pass);
    }
};

}  // namespace game
