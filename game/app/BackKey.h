// BackKey: what the back key does, by the state of the game and the open panels.
#pragma once

#include "engine/scene/Node.h"
#include "game/app/GameState.h"
#include "game/foundation/Namespace.h"

namespace game {

class BackKey {
public:
    // `from` is whoever raises the events of the user interface.
    static void Press(GameState state, Node* from);

private:
    static void PressInRun();
    static void PressInMenu(Node* from);
};

}  // namespace game
