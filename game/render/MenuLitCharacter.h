// MenuLitCharacter: what the menu asks of the controller of a character who stands in it.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class MenuLitCharacter {
public:
    virtual ~MenuLitCharacter() = default;
    // His materials take the light that MainMenuCamera has noted.
    virtual void SetLightingValuesMenu() = 0;
};

}  // namespace game
