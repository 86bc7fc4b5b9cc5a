#pragma once

#include "engine/base/Enum.h"

namespace game {

/// What can be carried. Names are keys of content; numbers are stored in saves.
// clang-format off
#define PLAYER_TRANSFERABLE_ITEMS(X)                                                                                   \
  X(None, 0) X(ToiletPaper, 1) X(Can, 2) X(DishSteak, 3) X(DishSalad, 4) X(Towel, 5) X(TowelSingle, 6) X(Wood, 7)      \
  X(Coffee, 8) X(Mat, 9) X(Iron, 10) X(Champaign, 11) X(Fan, 12) X(Pillow, 13) X(Slippers, 14) X(TeddyBear, 15)        \
  X(Heater, 16) X(DishBrain, 17) X(DishGarbage, 18) X(Potion, 19) X(FruitBasket, 20) X(DishCoconut, 21)                \
  X(DishDragonfruit, 22) X(CinemaPillow, 23) X(GraveyardRug, 24) X(DishSoda, 25) X(DishPizza, 26) X(Blaster, 27)       \
  X(Battery, 28) X(PartyGlove, 29) X(DishBurger, 30) X(DivingBallon, 31) X(DishSushi, 32) X(DishRamen, 33)             \
  X(Bucket, 34) X(GrapeWine, 35) X(DishGreekSalad, 36) X(DishGreekDolma, 37) X(AmphitheaterPillow, 38)                 \
  X(ChocolateBox, 39) X(DishCake, 40) X(DishIceCream, 41) X(JacuzziTowel, 42)
// clang-format on
ENGINE_ENUM(TransferableItemType, PLAYER_TRANSFERABLE_ITEMS)

}  // namespace game
