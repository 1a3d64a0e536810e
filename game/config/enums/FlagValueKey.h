// What is saved for the player as yes or no. Numbers without a name are free; one that was ever saved is never given to
// another value.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(FlagValueKey, int32_t,
            // first times and hints
            None = 0, TutorialDone = 8, GlideTutorialDone = 14, StuntTutorialDone = 18, CharacterSelectionHintShowed,
            FirstCollisionDone,
            // settings and consent
            MusicMuted = 1, SoundsMuted, NotificationsOff, RateMeYesClicked, ConsentGiven_PersonalizedAds = 138,
            ConsentGiven_Analytics, Attribution_ConversionDataReceived = 143, CrossPromoEventSent = 145, CrossPromoInstall,
            // today and this week
            DailyFirstBootDone = 5, LoginRewardCollected, Leaderboard_ChallengeEnded, DailyMission_Easy_Active = 9,
            DailyMission_Medium_Active, DailyMission_Hard_Active,
            // characters
            Dovrin_Unlocked = 30, Kelpa_Unlocked, Brova_Unlocked, Tamsk_Unlocked, Wumbel_Unlocked,
            // accessories
            Cape_Unlocked = 40, Light_Helmet_Unlocked, Sunglasses_Unlocked, Gas_Mask_Unlocked, Crown_Unlocked,
            Aeon_Visor_Unlocked, Fire_Zuz_Unlocked, Earth_Zuz_Unlocked, Ice_Zuz_Unlocked, Wind_Zuz_Unlocked, Zuzzle_X_Unlocked,
            // sites
            MiniScene_MiniTown_Unlocked = 60, MiniScene_SweetTown_Unlocked, MiniScene_FossilMuseum_Unlocked,
            MiniScene_YouLeYuan_Unlocked, MiniScene_Plante_Unlocked, Highway_RobotFactory_Unlocked, Highway_MagicForest_Unlocked,
            Highway_SpaceStation_Unlocked, Highway_Reserved_3_Unlocked, Highway_Reserved_4_Unlocked,
            Mountains_Mountaintop_Unlocked, Mountains_Canyon_Unlocked, Mountains_LavaCaves_Unlocked,
            // power-ups
            DoubleCoins_Unlocked = 80, Magnet_Unlocked, FirstPerson_Unlocked, Pogostick_Unlocked, SuperPowers_Unlocked,
            SuperHero_Unlocked,
            // offers that can be taken once
            No_Ads_Bought = 100, Offer_RizoZazBundle_Bought,

            COUNT = 320)

}  // namespace game
