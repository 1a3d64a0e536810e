// The texts that the player sees, numbered in the order of their rows in the table of translations.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// Numbers the texts by position alone: no entry has a value of its own, so loc_none is 0,
// txt_chests 1 and txt_free 3. A name put in before txt_free would make it 4 and move all behind
// it by one, so the rows of the translations have to move with it. The loc_none entry must stay
// first, because fields declared as TextId{} start at 0. LAST is no text but the number of entries
// before it, loc_none included. Names that differ only by a final underscore, such as txt_day and
// txt_day_, are separate rows. Headers that declare TextId ahead repeat its int32_t, so both must
// change together.
ENGINE_ENUM(TextId, int32_t, loc_none, txt_chests, txt_open_for, txt_free, txt_open_now_caps, txt_single_run_bonuses,
            txt_all_characters, txt_character, txt_stunts, txt_save_me_caps, txt_daily_challenges, txt_perfect, txt_selected,
            txt_hero_championship, txt_collect_more_score_until_time_is_up, txt_time_left_arg, txt_total_score, txt_prize,
            txt_log_in_rewards, txt_resets_in_arg, txt_day, txt_log_in_5_days_in_a_week_to_get_the_amazing_super_chest,
            txt_journal, txt_complete_mission_arg, txt_run, txt_next_mission, txt_next, txt_mission, txt_your_reward, txt_reward,
            txt_mission_arg, txt_give_up, txt_yes_caps, txt_no, txt_are_you_sure_you_want_to_quit,
            txt_are_you_enjoying_zuzzuz_run, txt_yes, txt_not_really, txt_settings, txt_music, txt_effects, txt_shop,
            txt_run_and_get_arg, txt_get_for_run_or_unlock, txt_techo_kid_bundle, txt_unlock_new_character, txt_log_roll,
            txt_level, txt_max_points_c_t, txt_tap_to_proceed, txt_value_arg, txt_upgrade_arg, txt_win_coins, txt_free_spins,
            txt_free_spin, txt_mission_caps, txt_reach_the_mission_to_get_the_reward, txt_character_unlocked_caps, txt_claim,
            txt_character_unlocked, txt_collect_energy, txt_site_unlocked, txt_language, txt_not_enough_coins, txt_get_free_coins,
            txt_out_of_energy, txt_collect_energy_in_free_run, txt_free_run_caps, txt_more_energy_in,
            txt_reach_the_mission_to_get_the_reward_sl, txt_subscription_01, txt_or, txt_max_energy, txt_you_win,
            txt_update_is_available, txt_a_new_version_of_the_game_is_available, txt_update,
            txt_replay_missions_to_get_more_stars, txt_chapter, txt_collect_tokens, txt_collect_letters, txt_perform_stunts,
            txt_collect, txt_collect_to_run, txt_reach_distance, txt_collect_spider_tokens, txt_get_for_run_arg, txt_unlock_arg,
            txt_open_now_sl, txt_collect_reward, txt_unlock, txt_upgrade, txt_maxed, txt_reach_mission_to_unlock, txt_save_me,
            txt_tap_to_glide, txt_get_additional_points, txt_go, txt_new_challenges_in, txt_great_job, txt_your_rank,
            txt_mission_colon, txt_run_bonus, txt_mission_complete, txt_try_again, txt_near_miss, txt_run_and_get, txt_finished,
            txt_time_left, txt_you, txt_resets_in, txt_day_, txt_collect_reward_arg, txt_complete_mission, txt_restart,
            txt_beat_your_highscore, txt_chapter_, txt_open, txt_free_run, txt_close, txt_open_now, txt_opens_in,
            txt_stunt_championship, txt_reach_mission_to_unlock_arg, txt_unlocks_in, txt_level_arg, txt_level_1, txt_max_points,
            txt_max_points_x, txt_upgrade_, txt_free_spins_in, txt_free_run_distance, txt_championship,
            txt_perform_stunts_until_time_is_up, txt_beat_your_best_score, txt_high_scores, txt_get_stunt_points,
            character_Dovrin, stunt_log_roll, stunt_triple_threat, stunt_soaring_eagle, character_Kelpa, stunt_hail_to_the_masses,
            stunt_get_to_the_choppa, stunt_queen_of_the_world, character_Bro_Va, stunt_chillax_kid, stunt_nunchaku_kid,
            stunt_vitruvian_kid, character_Wild_kid, stunt_low_trajectory, stunt_scooterang, stunt_orbital_dash, character_Panda,
            stunt_hi_yo_scooter, stunt_stellar_boost, stunt_sharpscooter, character_sword_kid, stunt_bladespin,
            stunt_bravura_blade, stunt_domination, character_Dovrin_other, character_Dovrin_other2, character_Dovrin_other3,
            character_Dovrin_other4, character_Dovrin_other5, txt_unlock_location, txt_notifications, txt_spin, character_boo,
            stunt_boo_1, stunt_boo_2, stunt_boo_3, character_lick, stunt_lick_1, stunt_lick_2, stunt_lick_3, Site_Streets,
            Site_Rooftops, Site_StormDrain, Site_Fruitmarket, Site_SpiderLair, Site_RobotFactory, Site_MagicForest,
            Shop_Offer_1_dsc, Shop_Offer_1_name, Shop_FreeItem_1_name, Shop_Item_1_name, Shop_Item_2_name, Shop_Item_3_name,
            Not_free_Bonus, Not_tournament_over, Not_Get_your_reward, Not_free_chest_is_open, Not_Free_spins_available, txt_tos,
            txt_privacy_policy, txt_please_select_your_age, txt_improve_your_experience, txt_we_are_aiming, txt_play, txt_accept,
            txt_deny, txt_age_gate_txt, txt_user_data_txt, txt_personalized_ads, txt_best_score, stunt_classic_Dovrin_1,
            stunt_classic_Dovrin_2, stunt_classic_Dovrin_3, txt_no_internet_connection, txt_ok, character_Dovrin_other6,
            txt_keep_running_offer, txt_one_free_revive, txt_lawkeeper_offer, txt_caped_Dovrin, txt_hero_league_offer,
            txt_super_zuz_outfits, txt_disable_ads_offer, txt_all_ads_removed_from_game, character_Dovrin_other7,
            character_Dovrin_other8, character_Dovrin_other9, txt_all_ads_removed, txt_keep_running, txt_buy_for, txt_revive,
            txt_plus_max_energy, txt_get, Site_SpaceStation, character_zu_of_steel, character_Dovrin_other10, character_fire_zuz,
            character_earth_zuz, character_ice_zuz, character_wind_zuz, txt_subscription_02, txt_disable_all_ads,
            txt_subscription_03, txt_start, txt_subscription_04, txt_subscription_05, txt_subscription_06, txt_subscription_07,
            txt_subscription_08, txt_subscription_09, txt_subscription_10, txt_unlock_all_characters, txt_subscription_11,
            txt_subscription_12, txt_subscription_13, txt_subscription_14, LAST)

}  // namespace game
