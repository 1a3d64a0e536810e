// PlayerRepairs: the house of the mission area, as far as it is repaired. Part of DataHandler.
#pragma once

#include <map>

#include "game/data/PlayerRules.h"

namespace game {

struct RepairableLevel;

class PlayerRepairs : protected PlayerRules {
public:
    int GetMissionFixedDoneCount() const { return Values().GetInt(IntValueKey::MissionFixesDoneCount); }
    // There is a next level, the player has what it costs, and has completed enough missions.
    bool CanAffordNextRepairable() const;
    // As much of it as the next repair still lacks, for coins.
    void BuyMissingResource(GlobalType resource);
    // Pays all or nothing.
    bool TryToBuyNextRepairablesLevel();

private:
    static const RepairableLevel* NextLevel();
    static std::map<GlobalType, int> CostsOf(const RepairableLevel& level);
};

}  // namespace game
