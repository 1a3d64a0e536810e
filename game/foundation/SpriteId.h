// The pictures that are loaded by name. Each is a ".png" of that name; numbers that stand in no name yet are free.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(SpriteId, int32_t, None = 0, Icon_Star = 1, Icon_2Stars = 2, Icon_3Stars = 3, Icon_Coin = 4, Icon_Coins = 5,
            Icon_Coins_02 = 6, Icon_Coins_03 = 7, Icon_QuestionMarks_Yellow = 8, Mini_DoVrIn = 9, Icon_Jingbi = 74,
            Icon_Yanjing = 75, Icon_Xitieshi = 76, Icon_Xiezi = 77, Challenge_Icon_Glide = 243, Icon_Huaban = 278, COUNT = 371)

}  // namespace game
