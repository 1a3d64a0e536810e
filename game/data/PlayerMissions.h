// PlayerMissions: how far the player is on the way through the missions, and what they have brought him. Part of DataHandler.
//
// A mission is completed with its first star. Claiming it in the journal reaches the next one.
#pragma once

#include <vector>

#include "game/config/Mission.h"
#include "game/config/Value.h"
#include "game/data/PlayerRules.h"

namespace game {

class PlayerMissions : protected PlayerRules {
public:
    int GetCompletedMissionsCount() const { return Values().GetInt(IntValueKey::MissionsCompletedCount); }
    int GetClaimedMissionsCount() const { return Values().GetInt(IntValueKey::MissionsClaimedCount); }

    // -1 for a mission that there isn't.
    int GetMissionTargetValue(int index) const;
    float GetMissionDifficultyModifier(int index) const;
    bool GetIfMissionHelpsWithFixes(int index) const;

    void UpdateMissionProgress(int index, int added, bool allowComplete);
    // Wins the next star. Gives what it has brought, which the player has already. Nothing when all are won.
    std::vector<Value> TryCompleteMission(int index);
    // Collects what the stars won so far bring in the journal, and what reaching the next mission brings. False when there is
    // nothing to claim. Chests are opened; the rewards panel shows them unless it is to stay away.
    bool TryClaimMission(int index, bool suppressPanel);
    void TryClaimUnclaimedMissions();

protected:
    // Reads the progress of all missions from the saved values.
    void ReadProgress();
    // Gives all that claimed missions have unlocked, and notes which mission unlocks whom.
    void SafetyCheckMissionUnlocks();

private:
    static Mission* Find(int index);
    static void Store(const Mission& mission);
    void ClaimStars(Mission& mission, bool suppressPanel);
    void GiveReachedRewards(int index);
    static void NoteUnlock(int character, int mission);
};

}  // namespace game
