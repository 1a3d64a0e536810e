// The playable characters.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(CharacterType, uint8_t, None, Dovrin, Kelpa, Brova, Tamsk, Wumbel, COUNT)

}  // namespace game
