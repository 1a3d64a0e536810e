// The shops in which the game is sold, as the publisher's SDK tells them. Those that the game treats apart.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(ChannelName, int32_t, Unknown = -1, XiaoMi = 1005, Oppo = 1007, Vivo = 1008)

}  // namespace game
