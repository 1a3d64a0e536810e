// Every kind of trigger, item, reward and marker. The numbers are stored in saves and content.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// Puts triggers, power-ups, rewards and places on a model into one range of numbers, so that a
// single field can hold any of them. Each entry states its value, and a new one must do so too:
// without it, it would take the number after its neighbour, which may be in use. Some entries
// refer to others: a Value of type Reward_UnlockPowerUp (162) with amount 101 unlocks
// Skill_Magnet. The numbers have gaps and no COUNT, so they do not suit a plain loop.
// GlobalTypeGroup is different: it counts by position, and its COUNT is 10.
ENGINE_ENUM(GlobalType, int16_t, None = 0,
            // triggers on the track
            StartingBlockTrigger = 1, Hole = 2, Junction_Right = 3, Junction_Left = 4, Lane_Up = 5, Lane_Down = 6,
            Trigger_SiteChangeTeleport = 7, StuntTrigger = 8, StuntEndTrigger = 9, GameModeChanger = 10, GameModeEnd = 11,
            CameraLookUpTrigger = 12, CameraReturnTrigger = 13, CameraDownTrigger = 14, WaitForSwipeUpTrigger = 15,
            WaitForSwipeDownTrigger = 16, WaitForSwipeLeftTrigger = 17, WaitForSwipeRightTrigger = 18,
            TutorialDoneTriggerStage0 = 20, TutorialStartTriggerStage0 = 21, WaitForHoldTrigger = 28,
            // power-ups
            Skill_SuperPowers = 99, Skill_DoubleCoins = 100, Skill_Magnet = 101, Skill_FirstPerson = 102, Skill_SuperHero = 103,
            Skill_Pogostick = 104,
            // tiles of the layout builder
            Water_Empty = 106, Water_Straight = 107, Water_InnerCorner = 108, Water_OuterCorner = 109,
            // rewards and currencies
            Chest_Good = 131, Chest_Better = 132, Chest_Best = 133, Chest_Mystery = 134, Reward_NoAds = 139,
            Reward_IncreaseMaxEnergy = 145, Reward_UnlockCharacter = 146, Reward_UnlockAccessory = 147, Reward_FreeRevive = 148,
            Reward_MissionBox = 149, Currency_Coins = 150, Currency_Energy = 151, Currency_CharacterTokens = 152,
            Resource_Planks = 153, Resource_Bolts = 154, Resource_Paint = 155, Reward_UnlockSite = 161,
            Reward_UnlockPowerUp = 162,
            // places on a character's model
            CharacterObject_ItemHighJumpLeft = 164, CharacterObject_BackpackBone = 166, CharacterObject_RightHand = 167,
            CharacterObject_ItemHighJumpRight = 168, CharacterObject_LeftHand = 169, CharacterObject_GasMaskParent = 170,
            CharacterObject_CapeParent = 171, CharacterObject_VehicleParent = 172, CharacterObject_SwordParent = 173,
            CharacterObject_GunParent = 174)

// Folders of templates.
ENGINE_ENUM(GlobalTypeGroup, uint8_t, None, Characters, General, Levels, Menu, Objects, Ragdolls, Tools, Gadgets, LevelLayout,
            COUNT)

}  // namespace game
