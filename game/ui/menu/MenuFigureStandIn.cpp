#include "game/ui/menu/MenuFigureStandIn.h"

#include "game/app/GameConstants.h"
#include "game/app/MainBase.h"

namespace game {

void MenuFigureStandIn::ShowMenuCharacter(bool show) {
    if (!show) return;  // he leaves by himself when the run begins
    MainBase::SetActiveCamera(camera.Get(), *this);
    GameConstants::PlayerTransform = slot->node->Child(0);
}

}  // namespace game
