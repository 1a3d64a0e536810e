// What a runner can ride through a stunt area.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(VehicleType, uint8_t, None, Scooter, COUNT)

}  // namespace game
