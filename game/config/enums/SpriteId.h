// The pictures that are loaded by name. Each is a ".png" of that name; numbers that stand in no name yet are free.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(SpriteId, int32_t, None = 0,
            // rewards and what is owned
            Icon_Star = 1, Icon_2Stars = 2, Icon_3Stars = 3, Icon_Coin = 4, Icon_Coins = 5, Icon_Coins_02 = 6, Icon_Coins_03 = 7,
            Icon_QuestionMarks_Yellow = 8, Icon_Energy = 30, Icon_MaxEnergy, Icon_FreeRevive, Icon_Planks, Icon_Bolts, Icon_Paint,
            Icon_PowerUp = 36, Icon_MissionBox, Icon_NoAds, Icon_Token, Icon_Friend = 48, Icon_Outfit, Icon_Place,
            Chest_Good = 40, Chest_Good_Open, Chest_Better, Chest_Better_Open, Chest_Best, Chest_Best_Open, Chest_Mystery,
            Chest_Mystery_Open,
            // faces: the player, his rivals, the characters
            Mini_DoVrIn = 9, Mini_Rival_01 = 10, Mini_Rival_02, Mini_Rival_03, Mini_Rival_04, Mini_Rival_05, Mini_Rival_06,
            Mini_Rival_07, Mini_Rival_08, Mini_Rival_09, Mini_Rival_10, Character_Dovrin = 20, Character_Kelpa, Character_Brova,
            Character_Tamsk, Character_Wumbel, Mini_Kelpa = 25, Mini_Brova, Mini_Tamsk, Mini_Wumbel,
            // power-ups, from the double coins to the scooter, and what is worn
            Icon_Jingbi = 74, Icon_Yanjing = 75, Icon_Xitieshi = 76, Icon_Xiezi = 77, Icon_SuperPowers, Icon_SuperHero,
            Icon_Huaban = 278, Accessory_Cape = 130, Accessory_Light_Helmet, Accessory_Sunglasses, Accessory_Gas_Mask,
            Accessory_Crown, Accessory_Aeon_Visor, Accessory_Fire_Zuz, Accessory_Earth_Zuz, Accessory_Ice_Zuz, Accessory_Wind_Zuz,
            Accessory_Zuzzle_X,
            // what offers show large
            Outfit_Ranger = 51, Outfit_Crown, Outfit_Fire, Outfit_Earth, Outfit_Ice, Outfit_Wind, Large_NoAds, Large_Revive,
            Large_Energy,
            // tasks
            Goal_Distance = 60, Goal_Bottle, Goal_Vane, Goal_Plan, Goal_Balloon, Goal_Umbrella, Goal_Letters, Goal_Stunts,
            Goal_Punch, Challenge_Icon_Glide = 243,
            // stunts, three of each character
            Stunt_LogRoll = 90, Stunt_TripleThreat, Stunt_SoaringEagle, Stunt_Hail, Stunt_Rotor, Stunt_Queen, Stunt_Chill,
            Stunt_Orbit, Stunt_Star, Stunt_Low, Stunt_Boomerang, Stunt_Tumble, Stunt_Rearing, Stunt_Rocket, Stunt_Handstand,
            // sites, as an icon and as a view
            Site_MiniTown = 110, Site_SweetTown, Site_FossilMuseum, Site_YouLeYuan, Site_Plante, Site_RobotFactory,
            Site_MagicForest, Site_SpaceStation, Site_Mountaintop, Site_Canyon, Site_LavaCaves, View_MiniTown = 122,
            View_SweetTown, View_FossilMuseum, View_YouLeYuan, View_Plante, View_RobotFactory, View_MagicForest,
            View_SpaceStation, View_Mountaintop = 141, View_Canyon, View_LavaCaves,

            COUNT = 371)

}  // namespace game
