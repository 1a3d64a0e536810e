// BossDifficultyReplyPacket: how others did at a stage.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

// Holds the same three figures for two groups, low and high: how many passed, out of how many, and
// their average power.
class BossDifficultyReplyPacket final : public NetPacket {
public:
    BossDifficultyReplyPacket() : NetPacket(PacketId::GetBossDifficultyReply) {}

    int32_t stageNumber = 0;
    int8_t handleStatus = 0;
    int16_t lowCountPassed = 0, lowCountTotal = 0;
    double lowAvgPower = 0;
    int16_t highCountPassed = 0, highCountTotal = 0;
    double highAvgPower = 0, currentPower = 0;

private:
    void Fields(PacketFields& fields) override {
        fields(stageNumber, handleStatus, lowCountPassed, lowCountTotal, lowAvgPower);
        // Goes on where the call above ends; together they name all nine members in the order of
        // their declaration.
        fields(highCountPassed, highCountTotal, highAvgPower, currentPower);
    }
};

}  // namespace game
