// The long numbers that are saved for the player.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// The player's identifier has two halves. Mission_Timer: since when energy refills, in UTC ticks; 0 while it doesn't.
ENGINE_ENUM(LongValueKey, int32_t, None, PluginUserId1, Mission_Timer, PluginUserId2, COUNT)

}  // namespace game
