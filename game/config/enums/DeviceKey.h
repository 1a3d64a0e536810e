// What the program remembers for this device, whoever plays.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(DeviceKey, int32_t, None, Version, SelectedAccount, Lang)

}  // namespace game
