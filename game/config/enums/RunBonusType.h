// What a character can be better at for one run.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(RunBonusType, uint8_t, None, Coins, MagnetDuration, HighJumpDuration, Attack, EnergyGain, StuntScore,
            DoubleCoinsDuration, FirstPersonDuration, SuperPowers)

}  // namespace game
