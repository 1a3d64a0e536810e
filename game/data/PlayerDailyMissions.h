// PlayerDailyMissions: three small tasks a day, one in each slot, which any run brings forward. Part of DataHandler.
#pragma once

#include "game/config/DailyMissionsAsset.h"
#include "game/data/PlayerRules.h"

namespace game {

class PlayerDailyMissions : protected PlayerRules {
public:
    // -1 for a slot that there isn't.
    int GetCurrentDailyMissionProgress(int slot) const;
    int GetCurrentDailyMissionTarget(int slot) const;
    bool IsCurrentDailyMissionCompleted(int slot) const;

    // Another one takes its place after a while.
    void SkipDailyMission(int slot);
    // The best chest, once a day, when all are completed.
    void TryClaimDailyMissions();

    // ---- in a run
    // Whether it has an open daily mission.
    bool NeedToTrackDailyMissions() const;
    void TryAddDailyMissionProgress(DailyMissionKind kind, LaneObjectType object, int amount);

protected:
    void RandomizeNewDailyMissions(int slot);  // -1: all
    void StartNewDailyMissions();
    // Replaces those whose mission has left the list, and lets none be skipped for too long, whatever happens to the clock.
    void CheckDailyMissions();

private:
    // Gives what it brings, and shows it, when it has just been completed.
    static void UpdateDailyMissionProgress(int dailyMission, int progressBefore);
};

}  // namespace game
