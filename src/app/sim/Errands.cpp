#include "app/sim/Errands.h"

#include <utility>

#include "core/ServiceLocator.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/upgrades/Upgraders.h"

namespace sim {

bool Errands::Travel(const GameRun& run) {
  if (!run.boot->IsRunning()) return false;
  if (_travelsTo == game::HotelId::None) return run.IsHotelOpen();
  game::The<game::HotelsController>().LoadHotel(std::exchange(_travelsTo, game::HotelId::None)).Detach();
  return false;
}

bool Errands::BuyAll() {
  const game::GameSession& session = *game::The<game::HotelsController>().Session;
  const bool hasArrived = _wanted == game::HotelId::None || session.hotel == _wanted;
  if (!hasArrived || !std::exchange(_mustBuyAll, false)) return false;
  UnlockAll(*session.Hotel);
  return true;
}

}  // namespace sim
