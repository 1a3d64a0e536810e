// The pieces of music. Each is a ".wav" of that name.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(MusicTrack, int32_t, None, Game, Menu, Win)

}  // namespace game
