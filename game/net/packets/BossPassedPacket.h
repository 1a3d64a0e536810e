// BossPassedPacket: tells the server how a stage ended.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/packets/StageValues.h"

namespace game {

// Not a packet itself: its own Fields lets BossPassedPacket pass all fifteen weights on as one
// member.
struct StageWeights {
    float blockWeight = 0, comboWeight = 0, blockerWeight = 0, extraWeight = 0, specialWeight = 0, stripedWeight = 0,
          bombWeight = 0, beeWeight = 0, starWeight = 0, specialCombinationWeight = 0, matchWeight = 0, damage1Weight = 0,
          damage2Weight = 0, damage3Weight = 0, damage4Weight = 0;

    void Fields(PacketFields& fields) {
        // Same order as the declaration. A new weight has to be added in both places, or it isn't
        // passed on with the others.
        fields(blockWeight, comboWeight, blockerWeight, extraWeight, specialWeight, stripedWeight, bombWeight, beeWeight,
               starWeight, specialCombinationWeight, matchWeight, damage1Weight, damage2Weight, damage3Weight, damage4Weight);
    }
};

class BossPassedPacket final : public NetPacket {
public:
    BossPassedPacket() : NetPacket(PacketId::BossPassed) {}

    int32_t stageNumber = 0;
    int16_t passed = 0;
    StageWeights weights;
    StageValues values;

private:
    // The nested weights and values stand behind the two plain numbers, and each brings its own
    // members in.
    void Fields(PacketFields& fields) override { fields(stageNumber, passed, weights, values); }
};

}  // namespace game
