/*
 * Gives the networks that login packets name fixed one-byte numbers.
 */
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(SocialNetwork, int8_t, None = 0, Vantor = 1, Facebook = 2, GooglePlay = 3)

}  // namespace game
