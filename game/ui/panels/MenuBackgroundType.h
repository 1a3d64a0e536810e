// What stands behind the panels of the menu. Each is a template of that name.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(MenuBackgroundType, uint8_t, None, UIBackground_Default, UIBackground_BlueTint, UIBackground_SolidLightBlue,
            UIBackground_PurpleTint, UIBackground_GreenTint, UIBackground_BlueGlow)

}  // namespace game
