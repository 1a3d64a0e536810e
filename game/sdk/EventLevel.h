// How much an event matters to those who count them.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(EventLevel, int32_t, Level_0, Level_1, Level_2, Level_3, Level_4, Level_5, Level_6, Level_7, Level_8, Level_9,
            Level_10)

}  // namespace game
