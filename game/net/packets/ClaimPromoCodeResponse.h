// ClaimPromoCodeResponse: a promotion code, and the server's answer to it.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

class ClaimPromoCodeResponse final : public NetPacket {
public:
    ClaimPromoCodeResponse() : NetPacket(PacketId::ClaimPromoCode) {}

    int32_t result = 0, waitSeconds = 0;
    int16_t codeLen = 0;
    std::string code;
    int16_t rewardsLen = 0;
    std::string rewards;  // see ClaimableRewardList

private:
    void Fields(PacketFields& fields) override {
        fields(result, waitSeconds);
        fields.Text(codeLen, code);
        fields.Text(rewardsLen, rewards);
    }
};

}  // namespace game
