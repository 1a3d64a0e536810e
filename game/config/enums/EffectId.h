// The particle effects. Each is a template of that name.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// Numbers the effects with fixed values, so a new one can take a free number without moving the
// others. The numbers have gaps, 6 to 9 and 30 to 33, so a loop from None to MAX also meets values
// without a name. MAX is written out as one more than WormholeCanvas, the highest at 34, and must
// be raised by hand when a higher number is added. Because the name is also that of the template,
// renaming an entry means renaming the template.
ENGINE_ENUM(EffectId, uint8_t, None = 0, Collect_Coin = 1, Character_Hit = 2, Effect_PowerUp_LongDistance_Shine_Yellow = 3,
            Effect_Collide_LiquidSplash_Green = 4, Effect_Collect_Powerup = 5, Effect_Character_Obstacle_Collision_01 = 10,
            Effect_SpeedLines_in_Space = 11, Effect_SpeedLines_in_Space_Intense = 12, Effect_Lawnmower_GrassTrail = 13,
            Effect_SuperHero_Landing_Land = 14, Effect_SuperHero_Landing_Land_2 = 15, Effect_Win_Confetti_in_Game = 16,
            Effect_Trick_Get_Vehicle = 17, Effect_Trick_Performed_BASIC = 18, Effect_Trick_Performed_GREAT = 19,
            Effect_Trick_Performed_PERFECT = 20, Effect_Trick_Trail_BASIC = 21, Effect_Trick_Trail_GREAT = 22,
            Effect_Trick_Trail_PERFECT = 23, Effect_ObstacleDestroy_Shockwave = 24, Effect_Teleport_In = 25,
            Effect_Teleport_Out = 26, Effect_Rocket_Fire = 27, Effect_Scooter_Fire = 28, Effect_Character_Power_Boom = 29,
            WormholeCanvas = 34, MAX = 35)

}  // namespace game
