// How the view can shake. Each has a signal of that name.
#pragma once

#include "engine/core/Enum.h"
#include "game/foundation/Namespace.h"

namespace game {

ENGINE_ENUM(CameraShakeType, uint8_t, Default_Shake, Full_Collision_Shake, Side_Collision_Shake, Superhero_Landing_Shake,
            Superhero_Cannon_Shoot_Shake, Weak_Looping_Shake, Character_Power_Boom_Shake, COUNT)

}  // namespace game
