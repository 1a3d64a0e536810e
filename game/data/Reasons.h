// Why the player gained or used something. Reports carry the names.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// Names the causes that go along with gains, spending, chests, energy and unlocks. The names
// matter as much as the values: PlayerWallet turns a gain reason into a chest or character reason
// by its name and falls back on mission_reward. A gain reason named coins, tokens or timer would
// make TryToUnlockCharacter ask for the price.
ENGINE_ENUM(CurrencyGainReason, int32_t, none, free_run_collected, mission_collected, chest, mission_reward, debug_window,
            login_calendar, stunt_score_conversion, ad_watched, wheel_of_fortune, leaderboard, run_bonus, coins_doubled_with_ad,
            shop_free, single_run_bonus, free_run_leaderboard, no_ads_double_coins, no_ads_double_energy)

ENGINE_ENUM(CurrencyUseReason, int32_t, none, buy_resources, skip_chest_timer, unlock_accessory, upgrade_stunt, unlock_character,
            continue_run)

ENGINE_ENUM(ChestGainReason, int32_t, mission_reward, free_run_reward, debug_window, extra_mission_reward, login_calendar,
            free_mystery_chest, daily_mission_reward, shop_free)

ENGINE_ENUM(ChestOpenReason, int32_t, timer_passed, timer_skipped_ad, timer_skipped_coins)

ENGINE_ENUM(EnergyRestoreReason, int32_t, none, ad_watched, timer, mission_reward, freerun_checkpoint, debug_window,
            double_energy_ad, no_ads_double_energy)

ENGINE_ENUM(CharacterUnlockReason, int32_t, coins, one_run_by_ads, mission_reward, timer, tokens, debug_window, shop_free,
            single_run_with_no_ads)

}  // namespace game
