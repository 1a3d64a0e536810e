/*
 * Builds the character report and completes it before it is sent. Example leaves both times at 0,
 * which ToModel then replaces with the present.
 */
#include "game/sdk/pelo/PeloRoleData.h"

#include "engine/core/Time.h"
#include "game/foundation/tools/TimeTools.h"

namespace game {

PeloRoleData PeloRoleData::Example(const std::string& roleID) {
    PeloRoleData role;
    role.dataType = 2;
    role.roleID = roleID;
    role.roleName = "角色名称";
    role.roleLevel = "1";
    role.serverID = 12345;
    role.serverName = "1大区";
    role.moneyNum = 100;
    role.vip = "1";
    role.roleGender = 1;
    role.professionID = "123";
    role.professionName = "圣骑士";
    role.power = "123456789";
    role.partyID = "123";
    role.partyName = "宇宙无敌超级厉害帮";
    return role;
}

PELOUserExtraData PeloRoleData::ToModel() {
    // Ticks since 1970, divided by the ticks in a millisecond: at 10,000,000 ticks a second that
    // is 10,000.
    const int64_t now = (Clock::LocalTicks() - TimeTools::TicksEpoch) / (Clock::TicksPerSecond / 1000);
    for (int64_t* time : {&roleCreateTime, &roleLevelUpTime})
        if (*time == 0) *time = now;
    if (vip.empty()) vip = "0";
    for (std::string* text : {&professionID, &professionName, &power, &partyID, &partyName})
        if (text->empty()) *text = "1";
    // Copies only the PELOUserExtraData part.
    return *this;
}

}  // namespace game
