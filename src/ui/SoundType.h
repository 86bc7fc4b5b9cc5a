/*
 * Defines the two enums by which sounds are requested, sorted and switched. Each list passes pairs
 * of a name and a number to the macro X, and ENGINE_ENUM turns the list into the enum. The numbers
 * are written out and needn't follow the grouping of names: lottery_spin_5 has 66, but
 * lottery_spin_6 has 69, because 67 and 68 belong to other entries. A new sound needs an unused
 * number, 90 being the next after the last, and also an entry in SoundData, since
 * SoundService::Play returns null without one.
 */
#pragma once

#include "engine/base/Enum.h"

namespace game {

// clang-format off
#define UI_SOUND_CATEGORIES(X) X(None, 0) X(Sound, 1) X(Music, 2)
// Sound and Music each have their own switch and level in SoundService, and only Sound gets the
// varied pitch in SoundWrapper. None is what a wrapper holds until Play gives it a sound.
ENGINE_ENUM(SoundCategory, UI_SOUND_CATEGORIES)

/// Every sound of the game; `SoundData` describes each, and says which ones are music.
#define UI_SOUNDS(X)                                                                                                 \
  X(None, 0) X(bg_music, 1) X(fundraising_once_1, 2) X(fundraising_once_2, 3) X(fundraising_once_3, 4)               \
  X(depositing_money, 5) X(level_up, 6) X(button, 7) X(object_transfer, 8) X(upgrade_worker, 9) X(appear_room, 10)   \
  X(flight_stars_bar, 11) X(fundraising_up_once_1, 12) X(fundraising_up_once_2, 13) X(fundraising_up_once_3, 14)     \
  X(fundraising_down_once_1, 15) X(fundraising_down_once_2, 16) X(fundraising_down_once_3, 17)                       \
  X(reception_bell, 18) X(cleaning_process, 19) X(completion_cleaning_quiet, 20) X(completion_cleaning, 21)          \
  X(motion_camera, 22) X(car_motion, 23) X(open_upgrade, 24) X(pop_up, 25) X(receive_transport, 26)                  \
  X(appear_vip_guest, 27) X(timer, 28) X(progress_bar, 29) X(cash_register, 30) X(appear_new_bonus, 31)              \
  X(bg_music_halloween, 32) X(gem_flight, 33) X(piggy_bank_buy, 34) X(piggy_bank_open, 35) X(piggy_fail_red, 36)     \
  X(level_up_character, 37) X(counter, 38) X(tooltip_open, 39) X(perk_get, 40) X(spray_loop, 41)                     \
  X(vacuum_cleaner_loop, 42) X(gas_loop, 43) X(roach_death, 44) X(roach_move_loop, 45) X(arrival_points, 46)         \
  X(reward_central_screen, 47) X(reward_highlight, 48) X(reward_switch, 49) X(reward_whoosh, 50)                     \
  X(turkey_death, 51) X(turkey_move_loop, 52) X(turkey_feed_loop, 53) X(elf_move_loop, 54) X(elf_feed_loop, 55)      \
  X(elf_death, 56) X(purchase_inability, 57) X(endless_offer_click_after_lot_chance, 58) X(cupid_move_loop, 59)      \
  X(cupid_catch, 60) X(perfume_loop, 61) X(lottery_spin_1, 62) X(lottery_spin_2, 63) X(lottery_spin_3, 64)           \
  X(lottery_spin_4, 65) X(lottery_spin_5, 66) X(lottery_spin_stop, 67) X(lottery_spin_loop, 68)                      \
  X(lottery_spin_6, 69) X(lottery_spin_7, 70) X(lottery_spin_8, 71) X(lottery_spin_9, 72) X(lottery_spin_10, 73)     \
  X(lottery_music, 74) X(broom_swift, 75) X(broom_busy, 76) X(broom_whirling, 77)                                    \
  X(ride_wheels, 78) X(ride_hum, 79) X(ride_chain, 80) X(ride_hooves, 81) X(ride_motor, 82) X(ride_air, 83)          \
  X(ride_rotor, 84) X(ride_spring, 85) X(ride_water, 86) X(change_hotel, 87) X(bg_music_bamboo, 88)                  \
  X(bg_music_terrace, 89)
ENGINE_ENUM(SoundType, UI_SOUNDS)
// clang-format on

}  // namespace game
