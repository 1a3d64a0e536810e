// Pictures that are always there.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(LoadedImageId, int32_t, None, GreenIndicator, YellowIndicator, COUNT)

}  // namespace game
