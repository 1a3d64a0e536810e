#include "game/Types.h"

#include "engine/Engine.h"
#include "engine/scene/Layers.h"
#include "game/foundation/Types.h"

namespace game {

void RegisterGameTypes() {
    engine::Layers::SetNames({"Default", "Object", "Enemy", "Enemy_ignore_raycast", "Terrain", "MainCharacter", "Projectile",
                              "InputLayer", "UI", "Trigger", "Obstacle", "Ramp", "Collectable", "AITrigger", "StuntTrigger"});
    engine::RegisterEngineTypes();
    RegisterFoundationTypes();
}

}  // namespace game
