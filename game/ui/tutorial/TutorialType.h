// What a hint of the tutorial is about.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// Movement: the swipe, or the hold, for which the game waits.
ENGINE_ENUM(TutorialType, int32_t, None, Movement, Glove, CollectHammer, Glide, Stunt, CollectLetter)

}  // namespace game
