#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The skins of the character. Names are reward ids; numbers are stored in saves.
// clang-format off
#define COSMETICS_SKINS(X)                                                                                             \
  X(None, 0) X(PlayerSkinDefault, 1) X(PlayerSkinGold, 2) X(PlayerSkinBlueManager, 3) X(PlayerSkinDefaultFemale, 4)    \
  X(PlayerSkinRedManager, 5) X(PlayerSkinYellowFemale, 6) X(PlayerSkinJapanFemale, 7) X(PlayerSkinUnicorn, 8)          \
  X(PlayerSkinTovik, 9) X(PlayerSkinSleeper, 10) X(PlayerSkinPremiumMale, 11) X(PlayerSkinPremiumFemale, 12)           \
  X(PlayerSkinDeer, 13) X(PlayerSkinWumble, 14) X(PlayerSkinElf, 15) X(PlayerSkinAlien, 16) X(PlayerSkinCowboy, 17)    \
  X(PlayerSkinCrovel, 18) X(PlayerSkinKnight, 19) X(PlayerSkinNinja, 20) X(PlayerSkinHotdog, 21)                       \
  X(PlayerSkinBear, 22) X(PlayerSkinMarine, 23) X(PlayerSkinPartyman, 24) X(PlayerSkinSkier, 25)                       \
  X(PlayerSkinVampire, 26) X(PlayerSkinFemaleSalvetta, 27) X(PlayerSkinPilot, 28) X(PlayerSkinScout, 29)               \
  X(PlayerSkinGuitarPlayer, 30) X(PlayerSkinScarecrow, 31) X(PlayerSkinBlueCtulhu, 32) X(PlayerSkinChameleon, 33)      \
  X(PlayerSkinBrisquet, 34) X(PlayerSkinQTX, 35) X(PlayerSkinScientist, 36) X(PlayerSkinSkeleton, 37)                  \
  X(PlayerSkinWitch, 38) X(PlayerSkinFarmer, 39) X(PlayerSkinIndianFemale, 40) X(PlayerSkinTurkey, 41)                 \
  X(PlayerSkinRobotDog, 42) X(PlayerSkinRobotCat, 43) X(PlayerSkinPenguin, 44) X(PlayerSkinSnowman, 45)                \
  X(PlayerSkinSanta, 46) X(PlayerSkinMummy, 47) X(PlayerSkinRabbit, 48) X(PlayerSkinHermes, 49)                        \
  X(PlayerSkinMinotaur, 50) X(PlayerSkinBride, 51) X(PlayerSkinLifeSizeHeart, 52) X(PlayerSkinMexican, 53)             \
  X(PlayerSkinTeddyBear, 54) X(PlayerSkinCupid, 55)
// clang-format on
ENGINE_ENUM(PlayerSkinType, COSMETICS_SKINS)

}  // namespace game
