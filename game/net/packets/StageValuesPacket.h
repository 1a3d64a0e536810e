// StageValuesPacket: asks the server how hard a stage is.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/packets/StageValues.h"

namespace game {

class StageValuesPacket final : public NetPacket {
public:
    StageValuesPacket() : NetPacket(PacketId::GetBossDifficulty) {}

    int32_t stageNumber = 0;
    StageValues values;

private:
    void Fields(PacketFields& fields) override { fields(stageNumber, values); }
};

}  // namespace game
