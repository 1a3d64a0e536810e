// SettingsEntries: options of the debug window that the running game reads, through DebugForCore. Some outlast a restart.
#pragma once

#include "game/app/services/DebugService.h"
#include "game/debug/DebugButton.h"

namespace game {

class SettingsEntries {
public:
    // By these texts the game finds them.
    static constexpr const char *JobQueueControl = "JobQueueControl", *SiteRestrictions = "siteRestrictions",
                                *ForceAbTest = "AB test group", *CorruptSave = "corruptSave", *StartOffset = "StartOffset";

    static void customGui_slowDisk(DebugButton& entry);
    static void customGui_siteRestrictions(DebugButton& entry);
    static void customGui_corruptSave(DebugButton& entry);
    static void customGui_startOffset(DebugButton& entry);
    static void customGui_fastNotifications(DebugButton& entry);
    static void customGui_errorPause(DebugButton& entry);
    static void customGui_jobQueueControl(DebugButton& entry);
    static void customGui_abTestGroup(DebugButton& entry);

    // As they were left at the last time.
    static void ReadSlowDisk(DebugButton& entry);
    static void ReadAbTestGroup(DebugButton& entry);

private:
    static std::string AbTestGroupText(int number);
};

}  // namespace game
