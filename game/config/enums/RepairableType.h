// What the player repairs with the rewards of missions, stage by stage. Each is a template of that name.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(RepairableType, uint8_t, None, Stage_1_House_Clean_Up, Stage_2_Roof, Stage_3_Windows, Stage_4_Door, Stage_5_Fence,
            Stage_6_Garden, Stage_7_Rain_Barrel, Stage_8_Chimney, Stage_9_Lanterns, Stage_10_Weather_Vane, Stage_11_Greenhouse,
            Stage_12_Telescope, Stage_13_Wind_Wheel, Stage_14_Balloon, Stage_15_All_Power_Up, COUNT)

}  // namespace game
