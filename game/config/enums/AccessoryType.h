// What a character can wear. Each is a template of that name.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// None and COUNT: nothing.
ENGINE_ENUM(AccessoryType, uint8_t, None, Cape, Light_Helmet, Sunglasses, Gas_Mask, Crown, Aeon_Visor, Fire_Zuz, Earth_Zuz,
            Ice_Zuz, Wind_Zuz, Zuzzle_X, COUNT)

}  // namespace game
