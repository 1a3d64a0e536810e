/*
 * Hands the engine one ordered list of fifteen layer names in a single call, from Default to
 * StuntTrigger.
 */
#include "game/app/GameConstants.h"

#include "engine/scene/Layers.h"

namespace game {

void GameConstants::NameLayers() {
    Layers::SetNames({"Default", "Object", "Enemy", "Enemy_ignore_raycast", "Terrain", "MainCharacter", "Projectile",
                      "InputLayer", "UI", "Trigger", "Obstacle", "Ramp", "Collectable", "AITrigger", "StuntTrigger"});
}

}  // namespace game
