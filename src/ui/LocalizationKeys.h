#pragma once

#include "engine/base/Enum.h"

namespace ui {

/// Every text of the interface. The names are keys of content/texts/*.json and the numbers stand in stored data, so both
/// stay as they are, misspellings and Cyrillic look-alikes (\u0441, \u0445) included.
// clang-format off
#define UI_LOCALIZATION_KEYS(X)                                                                                        \
  X(None, 0) X(ui_level, 1) X(upgrade_room, 2) X(upgrade_cleaner, 3) X(upgrade_toilet, 4) X(upgrade_workers, 5)        \
  X(upgrade_receptionist, 6) X(transport_popup_header, 7) X(transport_popup_body, 8) X(soft_popup_case_header, 9)      \
  X(upgrade_zone, 10) X(vip_popup_header, 11) X(vip_popup_body, 12) X(soft_popup_bag_header, 13)                       \
  X(soft_popup_stash_header, 14) X(upgrade_loader, 15) X(room_upgrade_popup_header, 16) X(button_get, 17)              \
  X(button_free, 18) X(level_up_popup_header, 19) X(level_up_popup_available, 20) X(level_up_popup_vehicle, 21)        \
  X(level_up_popup_zone, 22) X(level_up_popup_design, 23) X(level_up_popup_reward, 24) X(button_no_thanks, 25)         \
  X(zone_lock_req, 26) X(upgrade_parking, 27) X(upgrade_valet, 28) X(level_up_popup_hotel, 29)                         \
  X(choose_hotel_popup_header, 30) X(choose_hotel_popup_hotel_1, 31) X(choose_hotel_popup_hotel_2, 32)                 \
  X(choose_hotel_popup_hotel_3, 34) X(button_go, 35) X(button_collect, 36) X(upgrade_vending, 37)                      \
  X(upgrade_restaurant, 38) X(upgrade_pool, 39) X(upgrade_waiter, 40) X(worker_boost_popup_header, 41)                 \
  X(soft_boost_popup_body, 42) X(worker_boost_popup_body, 43) X(soft_boost_popup_header, 44)                           \
  X(settings_popup_sound, 45) X(settings_popup_music, 46) X(settings_popup_hapric, 47) X(settings_popup_gdpr, 48)      \
  X(settings_popup_restore, 49) X(settings_popup_privacy, 50) X(settings_popup_header, 51) X(upgrade_bar, 52)          \
  X(upgrade_bartender, 53) X(upgrade_fireplace, 54) X(soft_boost_popup_time, 55) X(choose_hotel_popup_here, 56)        \
  X(upgrade_sunbed, 57) X(ui_level_max, 58) X(shop_popup_header, 59) X(shop_popup_premium, 60) X(shop_popup_cash, 61)  \
  X(shop_popup_tickets, 62) X(shop_popup_bundles, 63) X(shop_popup_premium_skin, 64) X(shop_popup_premium_veh, 65)     \
  X(shop_popup_premium_rew, 66) X(premium_popup_body, 67) X(shop_popup_get, 68) X(shop_popup_noads, 69)                \
  X(noads_popup_body, 70) X(premium_popup_ads_button, 71) X(premium_popup_ticket_button, 72)                           \
  X(dayly_reward_popup_header, 73) X(premium_popup_duration, 74) X(dayly_reward_popup_claim, 75)                       \
  X(shop_popup_extend, 76) X(upgrade_rock, 77) X(upgrade_meditation, 78) X(upgrade_coffee, 79)                         \
  X(choose_hotel_popup_hotel_4, 80) X(upgrade_print, 81) X(upgrade_social, 82) X(upgrade_mascot, 83)                   \
  X(upgrade_tv, 84) X(upgrade_tax, 85) X(upgrade_newspaper, 86) X(upgrade_site, 87) X(upgrade_ghost, 88)               \
  X(upgrade_tips, 89) X(upgrade_bus, 90) X(upgrade_transport, 91) X(upgrade_marketing, 92) X(upgrade_courses, 93)      \
  X(upgrade_merch, 94) X(upgrade_inventory, 95) X(upgrade_radio, 96) X(upgrade_blogger, 97) X(upgrade_billboard, 98)   \
  X(upgrade_cost, 99) X(upgrade_internet, 100) X(prestige_popup_head, 101) X(prestige_popup_stage_1, 102)              \
  X(prestige_popup_stage_2, 103) X(prestige_popup_stage_3, 104) X(prestige_popup_desc, 105)                            \
  X(prestige_popup_question, 106) X(prestige_popup_no, 107) X(prestige_popup_yes, 108) X(hotel_popup_prestige, 109)    \
  X(hotel_popup_income, 110) X(hotel_popup_per_min, 111) X(hotel_popup_upgrade, 112) X(halloween_popup_head, 113)      \
  X(halloween_popup_time_days, 114) X(halloween_popup_time_hours, 115) X(halloween_popup_time_min, 116)                \
  X(halloween_popup_time_out, 117) X(halloween_popup_quit, 118) X(halloween_popup_completed, 119)                      \
  X(halloween_popup_quest_1, 120) X(halloween_popup_quest_2, 121) X(halloween_popup_quest_3, 122)                      \
  X(halloween_popup_quest_4, 123) X(halloween_popup_quest_5, 124) X(halloween_popup_quest_6, 125)                      \
  X(upgrade_potion, 126) X(warning_popup_internet, 127) X(warning_popup_error, 128) X(warning_popup_retry, 129)        \
  X(shop_popup_cash_offers, 130) X(shop_popup_cash_refresh, 131) X(shop_popup_gems, 132) X(special_offer_head, 133)    \
  X(special_offer_head_starterkit, 134) X(special_offer_head_prokit, 135) X(special_offer_head_bosskit, 136)           \
  X(special_offer_head_christmas, 137) X(upgrade_smoothies, 138) X(upgrade_cinema, 139) X(upgrade_cinemaplace, 140)    \
  X(choose_hotel_popup_hotel_5, 141) X(daily_quests_popup_head, 142) X(daily_quests_popup_all, 143)                    \
  X(daily_quests_popup_new, 144) X(daily_quests_clean_room, 145) X(daily_quests_restock_vending, 146)                  \
  X(daily_quests_restock_toilet, 147) X(daily_quests_restock_coffee, 148) X(daily_quests_restock_smoothie, 149)        \
  X(daily_quests_restaurant, 150) X(daily_quests_restock_pool, 151) X(daily_quests_restock_barbecue, 152)              \
  X(daily_quests_restock_garden, 153) X(daily_quests_restock_cinema, 154) X(daily_quests_clean_pool, 155)              \
  X(daily_quests_clean_barbecue, 156) X(daily_quests_clean_garden, 157) X(daily_quests_clean_cinema, 158)              \
  X(daily_quests_upgrade_room, 159) X(daily_quests_upgrade_cleaner, 160) X(daily_quests_upgrade_hotel, 161)            \
  X(daily_quests_expand_hotel, 162) X(daily_quests_request, 163) X(daily_quests_upgrade_loader, 164)                   \
  X(daily_quests_hire_receptionist, 165) X(daily_quests_upgrade_waiter, 166) X(daily_quests_vip, 167)                  \
  X(daily_quests_transport, 168) X(daily_quests_hire_cleaner, 169) X(daily_quests_build_room, 170)                     \
  X(halloween_popup_time_seconds, 171) X(day_popup_header, 172) X(day_popup_body, 173) X(day_popup_revenue, 174)       \
  X(day_popup_room, 175) X(day_popup_restaurant, 176) X(day_popup_parking, 177) X(day_popup_fireplace, 178)            \
  X(day_popup_pool, 179) X(day_popup_garden, 180) X(day_popup_cinema, 181) X(day_popup_toilet, 182)                    \
  X(day_popup_soda, 183) X(day_popup_coffee, 184) X(day_popup_smothies, 185) X(day_popup_potion, 186)                  \
  X(button_ok, 187) X(hard_upgrade_popup, 188) X(upgrade_grave, 189) X(day_popup_more, 190)                            \
  X(daily_quests_restock_grave, 191) X(daily_quests_clean_grave, 192) X(daily_quests_restock_potion, 193)              \
  X(day_popup_grave, 194) X(day_popup_bar, 195) X(choose_hotel_halloween_head, 196)                                    \
  X(daily_quests_build_vending, 197) X(daily_quests_build_toilet, 198) X(daily_quests_build_coffee, 199)               \
  X(daily_quests_build_smoothie, 200) X(daily_quests_build_potion, 201) X(daily_quests_stars, 202)                     \
  X(daily_quests_revenue_vending, 203) X(daily_quests_revenue_toilet, 204) X(daily_quests_revenue_coffee, 205)         \
  X(daily_quests_revenue_smoothie, 206) X(daily_quests_revenue_potion, 207) X(daily_quests_revenue_income, 208)        \
  X(upgrade_blast, 209) X(upgrade_attractions, 210) X(upgrade_attractions_place, 211) X(upgrade_mechanic, 212)         \
  X(choose_hotel_popup_hotel_7, 213) X(daily_quests_build_blast, 214) X(daily_quests_restock_blast, 215)               \
  X(daily_quests_restock_attractions, 216) X(daily_quests_clean_attractions, 217) X(day_popup_attractions, 218)        \
  X(day_popup_blast, 219) X(day_popup_rw, 220) X(split_balance_popup_head, 221) X(split_balance_popup_desc, 222)       \
  X(Builder_build_head, 223) X(Builder_upgrade_head, 224) X(Builder_upgrade_power, 225) X(Builder_upgrade_water, 226)  \
  X(Builder_upgrade_skip, 227) X(Builder_tutorial_head, 228) X(Builder_tutorial_stage_1, 229)                          \
  X(Builder_tutorial_stage_2, 230) X(Builder_tutorial_stage_3, 231) X(Builder_tutorial_desc, 232) X(Builder_tip, 233)  \
  X(notification_title_dailytask_start_1, 234) X(notification_descr_dailytask_start_1, 235)                            \
  X(notification_title_dailytask_start_2, 236) X(notification_descr_dailytask_start_2, 237)                            \
  X(notification_title_dailytask_start_3, 238) X(notification_descr_dailytask_start_3, 239)                            \
  X(notification_title_completed_tutorial_1, 240) X(notification_descr_completed_tutorial_1, 241)                      \
  X(notification_title_completed_tutorial_2, 242) X(notification_descr_completed_tutorial_2, 243)                      \
  X(notification_title_build_water_station_1, 244) X(notification_descr_build_water_station_1, 245)                    \
  X(notification_title_build_water_station_2, 246) X(notification_descr_build_water_station_2, 247)                    \
  X(notification_title_build_water_station_3, 248) X(notification_descr_build_water_station_3, 249)                    \
  X(notification_title_build_power_station_1, 250) X(notification_descr_build_power_station_1, 251)                    \
  X(notification_title_build_power_station_2, 252) X(notification_descr_build_power_station_2, 253)                    \
  X(notification_title_build_power_station_3, 254) X(notification_descr_build_power_station_3, 255)                    \
  X(notification_title_after_one_day_1, 256) X(notification_descr_after_one_day_1, 257)                                \
  X(notification_title_after_one_day_2, 258) X(notification_descr_after_one_day_2, 259)                                \
  X(notification_title_after_two_day_1, 260) X(notification_descr_after_two_day_1, 261)                                \
  X(notification_title_after_two_day_2, 262) X(notification_descr_after_two_day_2, 263)                                \
  X(notification_title_after_five_day_1, 264) X(notification_descr_after_five_day_1, 265)                              \
  X(notification_title_after_five_day_2, 266) X(notification_descr_after_five_day_2, 267)                              \
  X(notification_title_daily_1, 268) X(notification_descr_daily_1, 269) X(notification_title_daily_2, 270)             \
  X(notification_descr_daily_2, 271) X(notification_title_daily_3, 272) X(notification_descr_daily_3, 273)             \
  X(notification_title_daily_4, 274) X(notification_descr_daily_4, 275) X(notification_title_daily_5, 276)             \
  X(notification_descr_daily_5, 277) X(notification_title_daily_6, 278) X(notification_descr_daily_6, 279)             \
  X(notification_title_daily_7, 280) X(notification_descr_daily_7, 281) X(notification_title_daily_8, 282)             \
  X(notification_descr_daily_8, 283) X(notification_title_daily_9, 284) X(notification_descr_daily_9, 285)             \
  X(notification_title_daily_10, 286) X(notification_descr_daily_10, 287) X(piggy_bank_title, 288)                     \
  X(piggy_bank_descr_empty, 289) X(piggy_bank_descr_empty_after_buy, 290) X(piggy_bank_descr_cant_bought, 291)         \
  X(piggy_bank_descr_can_buy, 292) X(piggy_bank_descr_full, 293) X(piggy_bank_descr_last_chance, 294)                  \
  X(piggy_bank_button_ok, 295) X(piggy_bank_button_buy, 296) X(piggy_bank_info_descr_1, 297)                           \
  X(piggy_bank_info_descr_2, 298) X(piggy_bank_info_descr_3, 299) X(piggy_bank_info_descr, 300)                        \
  X(piggy_bank_icon_full, 301) X(split_ticket_popup_head, 302) X(split_ticket_popup_desc, 303)                         \
  X(bp_title_hotel_1, 304) X(bp_title_hotel_2, 305) X(bp_title_hotel_3, 306) X(bp_title_hotel_4, 307)                  \
  X(bp_title_hotel_5, 308) X(bp_title_hotel_6, 309) X(bp_title_hotel_7, 310) X(bp_splash_descr, 311)                   \
  X(bp_lock_info, 312) X(bp_free_track, 313) X(bp_pro_track, 314) X(bp_elite_track, 315) X(ui_buy, 316)                \
  X(bp_offer_title, 317) X(bp_offer_descr, 318) X(bp_offer_descr_noads, 319) X(piggy_bank_can_buy, 320)                \
  X(piggy_bank_full, 321) X(piggy_bank_last_chance, 322) X(piggy_bank_descr_empty_noads, 323)                          \
  X(piggy_bank_descr_cant_bought_noads, 324) X(piggy_bank_descr_can_buy_noads, 325)                                    \
  X(piggy_bank_descr_full_noads, 326) X(piggy_bank_descr_last_chance_noads, 327) X(piggy_bank_info_descr_noads, 328)   \
  X(cloud_saves_conflict_window_title, 329) X(cloud_saves_conflict_window_hotel_number, 330)                           \
  X(cloud_saves_attention_window_title, 331) X(cloud_saves_attention_window_descr, 332)                                \
  X(cloud_saves_save_fail_window_title, 333) X(cloud_saves_save_fail_window_descr, 334)                                \
  X(cloud_saves_save_fail_window_descr_2, 335) X(button_sign_in_google, 336) X(button_sign_out_google, 337)            \
  X(button_sign_in_gamecenter, 338) X(button_sign_out_gamecenter, 339) X(ui_button_support, 340)                       \
  X(ui_button_yes, 341) X(ui_button_no, 342) X(ui_button_choose, 343) X(button_sign_in, 344) X(button_sign_out, 345)   \
  X(new_building, 346) X(Builder_tutorial_stage_4, 347) X(Builder_build_lock, 348) X(Builder_upgrade_lock, 349)        \
  X(ui_new, 350) X(Builder_tutorial_desc_2, 351) X(support_popup_reward_descr, 352) X(character_level, 353)            \
  X(character_title, 354) X(character_abilities, 355) X(character_not_enough_tokens, 356)                              \
  X(character_tokens_info, 357) X(character_speed_info, 358) X(character_money_info, 359)                              \
  X(character_perk_cleaning_speed_1, 360) X(character_perk_cleaning_speed_2, 361)                                      \
  X(character_perk_cleaning_speed_3, 362) X(character_perk_descr_cleaning_speed, 363)                                  \
  X(character_perk_dumbbell_1, 364) X(character_perk_dumbbell_2, 365) X(character_perk_dumbbell_3, 366)                \
  X(character_perk_descr_dumbbell, 367) X(character_perk_tips, 368) X(character_perk_descr_tips, 369)                  \
  X(character_perk_magnet_1, 370) X(character_perk_magnet_2, 371) X(character_perk_magnet_3, 372)                      \
  X(character_perk_descr_magnet, 373) X(character_perk_cleaning_radius, 374)                                           \
  X(character_perk_descr_cleaning_radius, 375) X(new_ability, 376) X(character_button_upgrade_tutorial, 377)           \
  X(cascade_event_title, 378) X(cascade_event_grand_reward, 379) X(cascade_event_descr, 380)                           \
  X(cascade_event_button, 381) X(cascade_event_premium_track, 382) X(cascade_event_reward_title, 383)                  \
  X(cascade_event_next_reward, 384) X(cascade_event_reward_descr, 385) X(upgrade_control, 386)                         \
  X(notification_title_cascade_start_1, 387) X(notification_descr_cascade_start_1, 388)                                \
  X(notification_title_cascade_start_2, 389) X(notification_descr_cascade_start_2, 390)                                \
  X(notification_title_cascade_finish_1, 391) X(notification_descr_cascade_finish_1, 392)                              \
  X(notification_title_cascade_finish_2, 393) X(notification_descr_cascade_finish_2, 394)                              \
  X(choose_hotel_popup_hotel_8, 395) X(upgrade_scene, 396) X(daily_quests_restock_scene, 397)                          \
  X(daily_quests_clean_scene, 398) X(bp_title_hotel_8, 399) X(day_popup_scene, 400) X(upgrade_food_court, 401)         \
  X(daily_quests_food_court, 402) X(day_popup_food_court, 403) X(ui_profit, 404) X(ui_button_select, 405)              \
  X(ui_button_premium, 406) X(ui_button_skin, 407) X(ui_button_back, 408) X(ui_button_selected, 409)                   \
  X(ui_title_reward_window, 410) X(new_skin, 411) X(Sleeper_skin_is_locked, 412) X(Premium_skin_is_locked, 413)        \
  X(BlueManager_skin_is_locked, 414) X(RedManager_skin_is_locked, 415) X(YellowFemale_skin_is_locked, 416)             \
  X(partymen_skin_is_locked, 417) X(skier_skin_is_locked, 418) X(bear_skin_is_locked, 419)                             \
  X(JapanFemale_skin_is_locked, 420) X(Ninja_skin_is_locked, 421) X(dracula_skin_is_locked, 422)                       \
  X(knight_skin_is_locked, 423) X(cowboy_skin_is_locked, 424) X(crovel_skin_is_locked, 425)                            \
  X(alien_skin_is_locked, 426) X(robot_skin_is_locked, 427) X(buy_skin, 428) X(hippie_woman_skin_is_locked, 429)       \
  X(rocker_skin_is_locked, 430) X(cascade_skin_is_locked, 431) X(shop_popup_premium_free_veh, 432)                     \
  X(Gold_skin_is_locked, 433) X(Unicorn_skin_is_locked, 434) X(Tovik_skin_is_locked, 435)                              \
  X(Wumble_skin_is_locked, 436) X(Hotdog_skin_is_locked, 437) X(Elf_skin_is_locked, 438) X(Deer_skin_is_locked, 439)   \
  X(character_perk_tooltip_cleaning_speed, 440) X(character_perk_tooltip_dumbbell, 441)                                \
  X(character_perk_tooltip_tips, 442) X(character_perk_tooltip_magnet, 443)                                            \
  X(character_perk_tooltip_cleaning_radius, 444) X(ui_character_level, 445) X(cascade_event_info_descr_1, 446)         \
  X(cascade_event_info_descr_2, 447) X(cascade_event_info_descr_3, 448) X(cascade_event_premium_descr, 449)            \
  X(cascade_event_finish, 450) X(сharacter_skins_head, 451) X(сharacter_abilities_head, 452)                           \
  X(сharacter_skins_bonus, 453) X(skin_name_default, 454) X(skin_name_default_girl, 455) X(skin_name_sleepy, 456)      \
  X(skin_name_premium, 457) X(skin_name_premium_girl, 458) X(skin_name_french, 459) X(skin_name_doorman, 460)          \
  X(skin_name_japanese_girl, 461) X(skin_name_party, 462) X(skin_name_slalomking, 463) X(skin_name_friend, 464)        \
  X(skin_name_ninja, 465) X(skin_name_dracula, 466) X(skin_name_knight, 467) X(skin_name_cowboy, 468)                  \
  X(skin_name_crovel, 469) X(skin_name_alien, 470) X(skin_name_marine, 471) X(skin_name_unicorn, 472)                  \
  X(skin_name_tovik, 473) X(skin_name_wumble, 474) X(skin_name_hotdog, 475) X(skin_name_elf, 476)                      \
  X(skin_name_deer, 477) X(skin_name_fitnes, 478) X(skin_name_rock, 479) X(skin_name_boyscout, 480)                    \
  X(skin_name_pilot, 481) X(skin_name_yellow, 482) X(сharacter_abilities_maxlevel, 483) X(skin_name_golden, 484)       \
  X(ui_daily_reward_title, 485) X(ui_daily_reward_descr, 486) X(ui_x2_daily_reward, 487)                               \
  X(ui_daily_reward_button, 488) X(ui_cockroach_event_title, 489) X(ui_cockroach_event_promo_descr, 490)               \
  X(ui_cockroach_event_promo_descr_2, 491) X(ui_cockroach_event_goal_descr, 492) X(ui_cockroach_event_tab_goals, 493)  \
  X(ui_cockroach_event_tab_competitions, 494) X(ui_cockroach_event_grand_prise, 495)                                   \
  X(ui_cockroach_event_tutorial_title, 496) X(ui_cockroach_event_tutorial_descr_1, 497)                                \
  X(ui_cockroach_event_tutorial_descr_2, 498) X(ui_cockroach_event_tutorial_descr_3, 499)                              \
  X(ui_cockroach_event_tutorial_descr_4, 500) X(ui_cockroach_event_tutorial_descr_5, 501) X(ui_to_the_shop, 502)       \
  X(ui_result, 503) X(ui_cockroach_popup_poison_packs, 504) X(ui_cockroach_offer_title, 505)                           \
  X(ui_cockroach_offer_deskr, 506) X(ui_cockroach_offer_reward_skin, 507) X(ui_cockroach_offer_reward_item, 508)       \
  X(player_nickname_1_part_1, 509) X(player_nickname_2_part_1, 510) X(player_nickname_3_part_1, 511)                   \
  X(player_nickname_4_part_1, 512) X(player_nickname_5_part_1, 513) X(player_nickname_6_part_1, 514)                   \
  X(player_nickname_7_part_1, 515) X(player_nickname_8_part_1, 516) X(player_nickname_9_part_1, 517)                   \
  X(player_nickname_10_part_1, 518) X(player_nickname_1_part_2, 519) X(player_nickname_2_part_2, 520)                  \
  X(player_nickname_3_part_2, 521) X(player_nickname_4_part_2, 522) X(player_nickname_5_part_2, 523)                   \
  X(player_nickname_6_part_2, 524) X(player_nickname_7_part_2, 525) X(player_nickname_8_part_2, 526)                   \
  X(player_nickname_9_part_2, 527) X(player_nickname_10_part_2, 528) X(no_ads_title, 540) X(shop_popular, 541)         \
  X(shop_best_value, 542) X(shop_daily_offers, 543) X(shop_wait_descr, 544)                                            \
  X(notification_title_cockroach_event_1, 545) X(notification_descr_cockroach_event_1, 546)                            \
  X(notification_title_cockroach_event_2, 547) X(notification_descr_cockroach_event_2, 548)                            \
  X(notification_title_cockroach_event_3, 549) X(notification_descr_cockroach_event_3, 550)                            \
  X(shop_popup_gems_descr, 551) X(shop_popup_tokens_descr, 552) X(shop_popup_vehicle, 553)                             \
  X(shop_popup_premium_skins, 554) X(chamelion_skin_is_locked, 555) X(docktor_skin_is_locked, 556)                     \
  X(man_in_black_skin_is_locked, 557) X(income_booster_counter, 558) X(ui_title_reward_window_buy, 559)                \
  X(ui_title_reward_window_skin, 560) X(ui_title_reward_window_cascade, 561) X(ui_title_reward_window_default, 562)    \
  X(ui_title_reward_window_competition, 563) X(ui_title_reward_window_competition_compensation, 564)                   \
  X(ui_descr_reward_window_competition, 565) X(ui_reward_window_tap_to_claim, 566) X(ui_reward_window_no_ads, 567)     \
  X(ui_reward_window_ticket, 568) X(ui_reward_window_buy, 570) X(ui_reward_window_skin, 571)                           \
  X(ui_reward_window_transport, 572) X(poison_popup_header, 573) X(ui_halloween_event_title, 574)                      \
  X(ui_halloween_event_promo_descr, 575) X(ui_halloween_event_goal_descr, 576)                                         \
  X(ui_halloween_event_tutorial_descr_3, 577) X(ui_halloween_event_tutorial_descr_4, 578)                              \
  X(ui_halloween_offer_title, 579) X(ui_halloween_offer_deskr, 580) X(ui_halloween_offer_reward_skin, 581)             \
  X(notification_title_halloween_event_1, 582) X(notification_descr_halloween_event_1, 583)                            \
  X(notification_title_halloween_event_2, 584) X(notification_descr_halloween_event_2, 585)                            \
  X(notification_title_halloween_event_3, 586) X(notification_descr_halloween_event_3, 587)                            \
  X(Skeleton_skin_is_locked, 588) X(Witch_skin_is_locked, 589) X(Scarecrow_skin_is_locked, 590)                        \
  X(choose_hotel_popup_hotel_9, 591) X(upgrade_fishing, 592) X(daily_quests_restock_fishing, 593)                      \
  X(daily_quests_clean_fishing, 594) X(bp_title_hotel_9, 595) X(day_popup_fishing, 596) X(upgrade_oxygen, 597)         \
  X(daily_quests_restock_oxygen, 598) X(hotel9_skin_is_locked_bp_reward, 599)                                          \
  X(hotel9_skin_is_locked_bp_premium, 600) X(choose_hotel_popup_hotel_10, 601) X(upgrade_theater, 602)                 \
  X(daily_quests_restock_theater, 603) X(daily_quests_clean_theater, 604) X(bp_title_hotel_10, 605)                    \
  X(day_popup_theater, 606) X(upgrade_wine, 607) X(daily_quests_restock_wine, 608)                                     \
  X(hotel10_skin_is_locked_bp_reward, 609) X(hotel10_skin_is_locked_bp_premium, 610) X(ui_marathon_title, 611)         \
  X(ui_marathon_christmas_title, 612) X(ui_marathon_descr, 613) X(ui_day, 614) X(ui_day_title, 615)                    \
  X(ui_claim_ads, 616) X(tutorial_marathon_step_1_1, 617) X(tutorial_marathon_step_1_2, 618)                           \
  X(tutorial_marathon_step_2, 619) X(ui_tap_to_continue, 620) X(mummy_skin_is_locked, 621)                             \
  X(notification_title_marathon_1, 622) X(notification_decrs_marathon_1, 623) X(notification_title_marathon_2, 624)    \
  X(notification_decrs_marathon_2, 625) X(ui_tgd_event_title, 626) X(ui_tgd_event_promo_descr, 627)                    \
  X(ui_tgd_event_goal_descr, 628) X(ui_tgd_event_tutorial_descr_1, 629) X(ui_tgd_event_tutorial_descr_2, 630)          \
  X(ui_tgd_event_tutorial_descr_3, 631) X(ui_tgd_popup_poison_packs, 632) X(ui_tgd_offer_title, 633)                   \
  X(ui_tgd_offer_deskr, 634) X(ui_tgd_offer_reward_skin, 635) X(ui_tgd_offer_reward_item, 636)                         \
  X(feed_popup_header, 637) X(indian_woman_skin_is_locked, 638) X(turkey_skin_is_locked, 639)                          \
  X(villager_skin_is_locked, 640) X(notification_title_TGD_1, 641) X(notification_descr_TGD_1, 642)                    \
  X(upgrade_get_points, 643) X(upgrade_get_chemicals, 644) X(upgrade_get_seeds, 645) X(offer_black_head, 646)          \
  X(offer_black_skins, 647) X(offer_black_discount, 648) X(offer_black_skins_locked, 649)                              \
  X(ui_christmas_event_title, 650) X(ui_christmas_event_promo_descr, 651) X(ui_christmas_event_goal_descr, 652)        \
  X(ui_christmas_event_tutorial_descr_1, 653) X(ui_christmas_event_tutorial_descr_2, 654)                              \
  X(ui_christmas_event_tutorial_descr_3, 655) X(ui_christmas_popup_poison_packs, 656) X(snowman_skin_is_locked, 657)   \
  X(penguin_skin_is_locked, 658) X(santa_skin_is_locked, 659) X(ui_christmas_offer, 660)                               \
  X(ui_christmas_lollipop, 661) X(ui_christmas_skin_offer, 662) X(ui_free_short, 663) X(ui_not_enough_gems, 664)       \
  X(ui_endless_offer, 665) X(notification_title_christmas_1, 666) X(notification_descr_christmas_1, 667)               \
  X(ui_closed, 668) X(ui_not_enough_resources, 669) X(ui_get_all, 670) X(ui_get, 671) X(ui_zone_unlock_descr_1, 672)   \
  X(ui_zone_unlock_descr_2, 673) X(ui_endless_offer_cash, 674) X(ui_endless_offer_transport, 675)                      \
  X(ui_endless_offer_goldenprofit, 676) X(ui_valentine_event_title, 677) X(ui_valentine_event_promo_descr, 678)        \
  X(ui_valentine_event_goal_descr, 679) X(ui_valentine_event_tutorial_descr_1, 680)                                    \
  X(ui_valentine_event_tutorial_descr_2, 681) X(ui_valentine_event_tutorial_descr_3, 682)                              \
  X(ui_valentine_event_tutorial_descr_4, 683) X(ui_valentine_event_tutorial_descr_5, 684)                              \
  X(ui_valentine_lottery, 685) X(ui_valentine_shop, 686) X(ui_valentine_spin, 687) X(ui_valentine_spin_х10, 688)       \
  X(ui_valentine_spin_progress_bar, 689) X(ui_valentine_limit, 690) X(ui_valentine_button_exchange_button, 691)        \
  X(ui_valentine_popup_poison_packs, 692) X(ui_valentine_reward_preview, 693) X(ui_valentine_not_enough, 694)          \
  X(ui_valentine_tickets, 695) X(ui_valentine_offer_title, 696) X(ui_valentine_get, 697) X(ui_valentine_watch, 698)    \
  X(ui_valentine_event_end, 699) X(ui_valentine_event_exchange, 700) X(ui_valentine_offer_perfumes, 701)               \
  X(ui_valentine_skin_offer, 702) X(ui_transport, 703) X(ui_tokens, 704) X(ui_valentine_skin_1, 705)                   \
  X(ui_valentine_skin_2, 706) X(mail_popup_header, 707) X(ui_not_found_messages, 708) X(ui_not_login_play_games, 709)  \
  X(ui_not_login_game_center, 710) X(message_title_gift, 711) X(message_title_without, 712)                            \
  X(message_descr_compensation, 713) X(ui_button_claimed, 714) X(choose_hotel_popup_hotel_11, 715)                     \
  X(upgrade_spa, 716) X(daily_quests_restock_spa, 717) X(daily_quests_clean_spa, 718) X(bp_title_hotel_11, 719)        \
  X(day_popup_spa, 720) X(upgrade_candies, 721) X(daily_quests_restock_candies, 722)                                   \
  X(hotel11_skin_is_locked_bp_reward, 723) X(hotel11_skin_is_locked_bp_premium, 724) X(unlock_toilet, 725)             \
  X(unlock_vending, 726) X(unlock_pool, 727) X(unlock_restaurant, 728) X(unlock_coffee, 729) X(unlock_fereplace, 730)  \
  X(unlock_rock, 731) X(unlock_smoothies, 732) X(unlock_cinema, 733) X(unlock_potion, 734) X(unlock_graveyard, 735)    \
  X(unlock_blaster, 736) X(unlock_attractions, 737) X(unlock_scene, 738) X(unlock_foodtrack, 739)                      \
  X(unlock_oxygen, 740) X(unlock_fishing, 741) X(bride_skin_is_locked, 742) X(heart_skin_is_locked, 743)               \
  X(mexican_skin_is_locked, 744) X(notification_title_valentines_day_1, 745)                                           \
  X(notification_descr_valentines_day_1, 746) X(ui_tutorial, 747) X(ui_min, 748) X(ui_get_percent, 749)                \
  X(bp_level, 750) X(bp_value, 751) X(bp_reward_info, 752) X(bp_info_descr, 753) X(bp_sale, 754)                       \
  X(noads_popup_body_2, 755) X(upgrade_zone_2, 756)
// clang-format on
ENGINE_ENUM(LocalizationKeys, UI_LOCALIZATION_KEYS)

}  // namespace ui
