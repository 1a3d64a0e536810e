// SomeIdResolvePacket: asks for the accounts of players who are known by their ids in another network.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"
#include "game/net/packets/SocialNetwork.h"

namespace game {

struct ResolvedAccount {
    int64_t userId = 0;
    // Where in `someIds` the other network's id stands, as UTF-8; as the server says, so it may lie outside.
    int16_t offsetSomeId = 0;
    int8_t someIdLen = 0;

    void Fields(PacketFields& fields) { fields(userId, offsetSomeId, someIdLen); }
};

class SomeIdResolvePacket final : public NetPacket {
public:
    SomeIdResolvePacket() : NetPacket(PacketId::ResolveSomeId) {}

    SocialNetwork someNetwork = SocialNetwork::None;
    int8_t status = 0;  // 1: resolved, 11: asked too often
    int8_t countAccounts = 0;
    std::vector<ResolvedAccount> accounts;
    int16_t someIdsLen = 0;
    Bytes someIds;

private:
    void Fields(PacketFields& fields) override {
        fields(someNetwork, status);
        fields.List(countAccounts, accounts, 11);
        fields.Block(someIdsLen, someIds);
    }
};

}  // namespace game
