// The whole numbers that are saved for the player. Numbers without a name are free; one that was ever saved is never given
// to another value.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// Gives each saved number its key, grouped by subject and not by value. An entry without a number
// follows the one before it, so inserting one moves its followers up to the next written number
// and can run into another group. Each character has ten keys in the same order, from 21, 31, 41,
// 51 and 61: Brova_Magnet is 41 + 2 = 43. Wumbel's end at 70, right before DailyMission_Easy.
// Missions lie in two ranges: 1 to 85 at 300 plus their number, 86 to 100 at 57 plus it, so
// Mission_86 is 143. COUNT is therefore written out, one above Mission_85.
ENGINE_ENUM(IntValueKey, int32_t,
            // the save itself
            None = 0, Version, InstallDate = 14, LastLogin = 122, SessionStart, TotalTimeInGame = 125, SessionCount = 129,
            LaunchCount = 227, UserAge = 214,
            // what the player owns
            Coins = 2, TotalCoinsGained, Mission_Energy = 119, MissionMaxEnergy = 4, FreeRevivesCount, CharacterTokens,
            Planks = 140, Bolts, Paint,
            // missions
            SelectedMissionIndex = 8, MissionsCompletedCount, MissionsClaimedCount, MissionFixesDoneCount,
            CurrentMissionAttempts = 19, MissionWinLoseInRow = 226,
            // free run
            CurrentFreeRunCheckpointsReached = 18, BestScore_FreeRun = 120, FreeRunLeaderboardScore = 215,
            FreeRunLeaderboardOpponentsPassed, SuperHeroLaunchCount = 126,
            // daily missions, by slot and by mission
            DailyMission_Easy = 71, DailyMission_Medium, DailyMission_Hard, DailyMission_Easy_SkipTime,
            DailyMission_Medium_SkipTime, DailyMission_Hard_SkipTime, DailyMissionsClaimed, DailyRewardsClaimed, DailyFailCount,
            DailyLaunchCount, DailyHomeOpenedCount = 101, DailyMission_01 = 81, DailyMission_02, DailyMission_03, DailyMission_04,
            DailyMission_05, DailyMission_06, DailyMission_07, DailyMission_08, DailyMission_09, DailyMission_10, DailyMission_11,
            DailyMission_12, DailyMission_13, DailyMission_14, DailyMission_15,
            // chests
            Chest_Slot_1 = 102, Chest_Timer_Seconds, Good_Chest_Count, Better_Chest_Count, Best_Chest_Count,
            // wheel of fortune
            WheelOfFortune_Spins_Left = 107, WheelOfFortune_Spin_Count, WheelOfFortune_Timer_Start, Hint_WoF_Seen_Count,
            // login calendar
            LoginCalendarCycleStart = 111, LoginCalendarClaimCount, LoginCalendarLastClaimDate, LoginRewardsClaimed = 233,
            // the 24-hour leaderboard
            UserLeaderboard_Score = 16, Time_LeaderboardStart, Leaderboard_Previous_Seen_Rank = 207,
            Hint_Leaderboard_Seen_Count = 114, Leaderboard_Rival_01 = 130, Leaderboard_Rival_02, Leaderboard_Rival_03,
            Leaderboard_Rival_04, Leaderboard_Rival_05, Leaderboard_Rival_06, Leaderboard_Rival_07, Leaderboard_Rival_08,
            Leaderboard_Rival_09, Leaderboard_Rival_10,
            // shop, offers and videos
            Shop_FreeItemIndex = 12, Shop_OffersMissedOrBought, Shop_FreeItemTimer = 15, Hint_Shop_Seen_Count = 209,
            ForcedReturnToMainMenuOfferShowedOnRun = 115, ForcedSingleRunBonusCharOfferShowCounter,
            OfferShowedLastTimeMissionsDoneCount, ForcedOfferDays, Offer_RizoZazBundle_ShownAt = 121, AdsWatchedCount = 124,
            InterstitialAdsWatchedCount = 291, AdWatchedOnRunNumber,
            // characters: the accessory worn, the levels of power-ups and stunts, when they came into the menu
            CurrentCharacter = 7, Dovrin_Accessory = 21, Dovrin_DoubleCoins, Dovrin_Magnet, Dovrin_FirstPerson, Dovrin_Pogostick,
            Dovrin_SuperPowers, Dovrin_Stunt_1, Dovrin_Stunt_2, Dovrin_Stunt_3, Dovrin_PoolTimer, Kelpa_Accessory,
            Kelpa_DoubleCoins, Kelpa_Magnet, Kelpa_FirstPerson, Kelpa_Pogostick, Kelpa_SuperPowers, Kelpa_Stunt_1, Kelpa_Stunt_2,
            Kelpa_Stunt_3, Kelpa_PoolTimer, Brova_Accessory, Brova_DoubleCoins, Brova_Magnet, Brova_FirstPerson, Brova_Pogostick,
            Brova_SuperPowers, Brova_Stunt_1, Brova_Stunt_2, Brova_Stunt_3, Brova_PoolTimer, Tamsk_Accessory, Tamsk_DoubleCoins,
            Tamsk_Magnet, Tamsk_FirstPerson, Tamsk_Pogostick, Tamsk_SuperPowers, Tamsk_Stunt_1, Tamsk_Stunt_2, Tamsk_Stunt_3,
            Tamsk_PoolTimer, Wumbel_Accessory, Wumbel_DoubleCoins, Wumbel_Magnet, Wumbel_FirstPerson, Wumbel_Pogostick,
            Wumbel_SuperPowers, Wumbel_Stunt_1, Wumbel_Stunt_2, Wumbel_Stunt_3, Wumbel_PoolTimer,
            // the progress of each mission
            Mission_01 = 301, Mission_02, Mission_03, Mission_04, Mission_05, Mission_06, Mission_07, Mission_08, Mission_09,
            Mission_10, Mission_11, Mission_12, Mission_13, Mission_14, Mission_15, Mission_16, Mission_17, Mission_18,
            Mission_19, Mission_20, Mission_21, Mission_22, Mission_23, Mission_24, Mission_25, Mission_26, Mission_27,
            Mission_28, Mission_29, Mission_30, Mission_31, Mission_32, Mission_33, Mission_34, Mission_35, Mission_36,
            Mission_37, Mission_38, Mission_39, Mission_40, Mission_41, Mission_42, Mission_43, Mission_44, Mission_45,
            Mission_46, Mission_47, Mission_48, Mission_49, Mission_50, Mission_51, Mission_52, Mission_53, Mission_54,
            Mission_55, Mission_56, Mission_57, Mission_58, Mission_59, Mission_60, Mission_61, Mission_62, Mission_63,
            Mission_64, Mission_65, Mission_66, Mission_67, Mission_68, Mission_69, Mission_70, Mission_71, Mission_72,
            Mission_73, Mission_74, Mission_75, Mission_76, Mission_77, Mission_78, Mission_79, Mission_80, Mission_81,
            Mission_82, Mission_83, Mission_84, Mission_85, Mission_86 = 143, Mission_87, Mission_88, Mission_89, Mission_90,
            Mission_91, Mission_92, Mission_93, Mission_94, Mission_95, Mission_96, Mission_97, Mission_98, Mission_99,
            Mission_100,

            COUNT = 386)

}  // namespace game
