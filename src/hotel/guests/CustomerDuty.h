#pragma once

#include "economy/TransferableItemType.h"
#include "engine/base/Enum.h"

namespace game {

/// What a guest may do in the hotel. `RoomRent` is never in his list of duties: he gets his room before he starts on
/// them.
// clang-format off
#define HOTEL_CUSTOMER_DUTIES(X)                                                                                       \
  X(None, 0) X(RoomRent, 1) X(Toilet, 2) X(Restaurant, 3) X(Vending, 4) X(Pool, 5) X(Fireplace, 6) X(Coffee, 7)        \
  X(Cauldron, 8) X(Smoothie, 9) X(Blaster, 10) X(DivingBallon, 11) X(GrapeWine, 12) X(ChocolateBox, 13)
// clang-format on
ENGINE_ENUM(CustomerDuty, HOTEL_CUSTOMER_DUTIES)

/// The duties for which a guest uses a cabin (a toilet or a machine) in his hallway, and the supplies of those cabins.
struct CabinDuty {
  CustomerDuty duty;
  TransferableItemType cabinsType;
};
inline constexpr CabinDuty kCabinDuties[] = {
    {CustomerDuty::Toilet, TransferableItemType::ToiletPaper},
    {CustomerDuty::Vending, TransferableItemType::Can},
    {CustomerDuty::Coffee, TransferableItemType::Coffee},
    {CustomerDuty::Cauldron, TransferableItemType::Potion},
    {CustomerDuty::Smoothie, TransferableItemType::FruitBasket},
    {CustomerDuty::Blaster, TransferableItemType::Blaster},
    {CustomerDuty::DivingBallon, TransferableItemType::DivingBallon},
    {CustomerDuty::GrapeWine, TransferableItemType::GrapeWine},
    {CustomerDuty::ChocolateBox, TransferableItemType::ChocolateBox},
};

/// Why a guest stands still.
#define HOTEL_CUSTOMER_STAYS(X)                                                                              \
  X(None, 0)                                                                                                 \
  X(ReceptionLine, 1) X(CheckIn, 2) X(Sleeps, 3) X(CabinLine, 4) X(InCabin, 5) X(BarLine, 6) X(TableLine, 7) \
      X(AtTable, 8) X(RestLine, 9) X(AtShelf, 10) X(Rests, 11) X(WaitsForPlayer, 12) X(HasWish, 13)
ENGINE_ENUM(CustomerStay, HOTEL_CUSTOMER_STAYS)

}  // namespace game
