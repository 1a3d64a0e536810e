// How the runner moves.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(GameMode, uint8_t, Default, WallRun, SideSwing, RoofSwing, RailSlide, SuperHero, WallRunMidWall)

}  // namespace game
