#include "game/sdk/pelo/PeloRoleData.h"

#include "engine/core/Time.h"
#include "game/foundation/tools/TimeTools.h"

namespace game {

PELOUserExtraData PeloRoleData::ToModel() {
    const int64_t now = (Clock::LocalTicks() - TimeTools::TicksEpoch) / (Clock::TicksPerSecond / 1000);
    for (int64_t* time : {&roleCreateTime, &roleLevelUpTime})
        if (*time == 0) *time = now;
    if (vip.empty()) vip = "0";
    for (std::string* text : {&professionID, &professionName, &power, &partyID, &partyName})
        if (text->empty()) *text = "1";
    return *this;
}

}  // namespace game
