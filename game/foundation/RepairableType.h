// What the player repairs with the rewards of missions, stage by stage. Each is a template of that name.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(RepairableType, uint8_t, None = 0, Stage_1_House_Clean_Up = 1, Stage_15_All_Power_Up = 15, COUNT = 16)

}  // namespace game
