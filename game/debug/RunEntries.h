// RunEntries: what the debug window changes of the run that is being played. They draw nothing, or do nothing, outside one.
#pragma once

#include "game/debug/DebugButton.h"

namespace game {

class RunEntries {
public:
    static void customGui_runSpeed(DebugButton& entry);
    static void customGui_immortal(DebugButton& entry);
    static void customGui_powerup(DebugButton& entry);
    static void customGui_levelGenerationSeed(DebugButton& entry);
    static void customGui_stats(DebugButton& entry);
    static void customGui_debugShader(DebugButton& entry);
    static void customGui_warp(DebugButton& entry);
    static void customGui_spawnStuntBlock(DebugButton& entry);

private:
    static void Die();
    static void ExecuteSkill(const std::string& skill, bool forEver);
    static void SpawnSuperHero();
};

}  // namespace game
