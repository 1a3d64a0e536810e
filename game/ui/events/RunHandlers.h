// RunHandlers: what starts a run, interrupts it and leads back to the menu.
#pragma once

#include <string>

namespace game {

class RunHandlers {
public:
    // Not outside the menu, and not before the player stands in it, unless the next run follows without a menu.
    static bool CanStartRun();
    // "2" is a mission run, all else a free one. Does nothing when it can't.
    static void StartRun(const std::string& kind);
    // `argument` is for the menu: see Main::loadMenu.
    static void LeaveRun(const std::string& argument);
    static void ShowPauseMenu();
};

}  // namespace game
