// The scripted ends of missions. Each is a template of that name.
#pragma once

#include "engine/core/Enum.h"
#include "game/foundation/Namespace.h"

namespace game {

ENGINE_ENUM(TimelineType, uint8_t, None, Mission_1_Saving_Grendo, COUNT)

}  // namespace game
