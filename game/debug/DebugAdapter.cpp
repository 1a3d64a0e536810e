/*
 * Adds the debug window to a node and passes calls on to its one instance; a window added open
 * ignores the three fingers until its cooldown has run down.
 */
#include "game/debug/DebugAdapter.h"

#include "game/debug/DebugWindow.h"

namespace game {

void DebugAdapter::AddWindow(Node* node, bool opened) {
    constexpr float untilFingersAreLifted = 5;  // seconds
    auto* window = node->Add<DebugWindow>();
    window->showGUI = opened;
    if (opened) window->toggleCooldown = untilFingersAreLifted;
}

bool DebugAdapter::HasWindow() const {
    return bool(DebugWindow::instance);
}

void DebugAdapter::populateInGame() {
    if (DebugWindow::instance) DebugWindow::instance->populateInGame();
}

}  // namespace game
