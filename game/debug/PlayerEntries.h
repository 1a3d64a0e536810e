// PlayerEntries: what the debug window changes of the player. They draw nothing before his values are there.
#pragma once

#include "game/debug/DebugButton.h"

namespace game {

class PlayerEntries {
public:
    static void customGui_saveData(DebugButton& entry);
    static void customGui_Resources(DebugButton& entry);
    static void customGui_SkipMission(DebugButton& entry);
    static void customGui_RerollDailyMissions(DebugButton& entry);
    static void customGui_clearSave(DebugButton& entry);
    static void customGui_unlockProgress(DebugButton& entry);
    static void customGui_accessories(DebugButton& entry);
    static void customGui_AddOpponentScores(DebugButton& entry);
    static void customGui_AddFreeRunDistance(DebugButton& entry);
    static void customGui_RerollSingleRunBonuses(DebugButton& entry);
    static void customGui_RerollFreeShopItem(DebugButton& entry);

    // The next mission is won with one star, and the one before it claimed.
    static void SkipMission(bool refreshHome);
    // The last one that was won isn't any more. What it has brought stays.
    static void RollbackMission();

private:
    static void SelectNextMission();
    static void FinishMission();
    static void RefreshTopBar();
};

}  // namespace game
