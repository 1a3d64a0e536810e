// ProgramEntries: what the debug window changes of the program itself: frames, log, memory, and its switches.
#pragma once

#include "game/debug/DebugButton.h"

namespace game {

// Has no state of its own: what a row must remember is kept in the DebugButton that it gets. The
// customGui methods draw and act on presses in one call. The others come in pairs, where onClick
// flips a feature and updateText sets the button's words from it, so a new switch needs both.
class ProgramEntries {
public:
    static void customGui_frameRate(DebugButton& entry);
    static void customGui_lag(DebugButton& entry);
    static void customGui_modelPreviewScene(DebugButton& entry);
    static void customGui_antiAlising(DebugButton& entry);
    static void customGui_disableEnableAds(DebugButton& entry);
    static void customGui_network(DebugButton& entry);
    static void customGui_resolution(DebugButton& entry);
    static void customGui_debugError(DebugButton& entry);
    static void customGui_gc(DebugButton& entry);
    static void CustomGui_debugDetailed(DebugButton& entry);
    static void customGui_memory(DebugButton& entry);
    static void customGui_analytics(DebugButton& entry);
    static void onClick_ParticleEffects(DebugButton& entry);
    static void updateText_ParticleEffects(DebugButton& entry);
    static void onClick_IgnoreCollectables(DebugButton& entry);
    static void updateText_IgnoreCollectables(DebugButton& entry);
};

}  // namespace game
