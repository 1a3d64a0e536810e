// MainCharacterControllerBase: what cameras, light and effects ask of the controller of a character.
#pragma once

#include "engine/animation/StateMachine.h"
#include "game/foundation/Namespace.h"

namespace game {

class MainCharacterControllerBase {
public:
    virtual ~MainCharacterControllerBase() = default;

    virtual StateMachine* GetMyAnimator() const = 0;  // of his model
    // Units a second.
    virtual float GetMovementSpeed() const = 0;
    // His materials take the light that MainMenuCamera has noted.
    virtual void SetLightingValuesMenu() = 0;
};

}  // namespace game
