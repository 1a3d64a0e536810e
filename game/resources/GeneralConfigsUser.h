// A component of the player's object that keeps numbers of the general configuration, and must hear of another one.
#pragma once

namespace game {

class GeneralConfigsUser {
public:
    virtual ~GeneralConfigsUser() = default;
    virtual void GeneralConfigsReload() = 0;
};

}  // namespace game
