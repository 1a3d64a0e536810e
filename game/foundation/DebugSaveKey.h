// What the debug window remembers.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(DebugSaveKey, int32_t, SlowDiskSimulation_Int, AsyncLoadPaused_Bool)

}  // namespace game
