/*
 * Pairs the currency of the session's hotel with its CalculateMaxPrice, or with 0 while the
 * session has no Hotel object.
 */
#include "hotel/money/NextPrice.h"

#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/upgrades/Upgraders.h"

namespace game {

Price NextPrice(const GameSession& hotel) {
  return {The<HotelsData>().GetCurrencyByHotel(hotel.hotel), hotel.Hotel ? CalculateMaxPrice(*hotel.Hotel) : 0};
}

}  // namespace game
