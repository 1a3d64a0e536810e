// PELOUserExtraData: what the second publisher wants to know of a player's character. Its names are those of the JSON.
//
//     PeloRoleData role;
//     role.roleName = "Mia";
//     manager.submitExtraData(role.ToModel());
#pragma once

#include <cstdint>
#include <string>

#include "engine/core/FieldTypes.h"
#include "game/foundation/Namespace.h"

namespace game {

struct PELOUserExtraData {
    int dataType = 0;
    std::string roleID, roleName, roleLevel;
    int serverID = 0;
    std::string serverName;
    int moneyNum = 0;
    int64_t roleCreateTime = 0, roleLevelUpTime = 0;  // milliseconds since 1970 on the clock of the device
    std::string vip;
    int roleGender = 0;
    std::string professionID, professionName, power, partyID, partyName;
    FIELDS(dataType, roleID, roleName, roleLevel, serverID, serverName, moneyNum, roleCreateTime, roleLevelUpTime, vip,
           roleGender, professionID, professionName, power, partyID, partyName)
};

template <class T>
class PeloModelBase {
public:
    virtual ~PeloModelBase() = default;
    virtual T ToModel() = 0;
};

struct PeloRoleData final : PELOUserExtraData, PeloModelBase<PELOUserExtraData> {
    // The game has no characters of this kind: everybody reports the same one.
    static PeloRoleData Example(const std::string& roleID);

    // Fills in what is missing, here too.
    PELOUserExtraData ToModel() override;
};

}  // namespace game
