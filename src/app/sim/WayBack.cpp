#include "app/sim/WayBack.h"

#include <fmt/core.h>

#include "app/PlayerGround.h"
#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "hotel/GameSession.h"
#include "hotel/HotelRoot.h"
#include "hotel/player/PlayerCharacter.h"

namespace sim {

namespace {

constexpr double kBetweenLooks = 5;  // seconds; one look takes as long as several steps of the game
constexpr int kPatience = 2;         // failed looks in a row that count as a fault: a door may be about to open

}  // namespace

bool HasWayBack(const game::Hotel& hotel, engine::vec3 place) {
  return game::PlayerGround(dynamic_cast<const game::HotelRoot&>(hotel)).LeadsBack({place.x, place.z});
}

void WayBackWatch::Look(const game::GameSession& session, std::vector<std::string>& faults) {
  const double now = engine::App::Get().time.now;
  const bool isPlaying = game::The<game::GameStateService>().CurrentState() == game::GameStateType::Ingame;
  if (now < _nextLook || !isPlaying || !session.Hotel || !session.Hotel->IsInitialized()) return;
  _nextLook = now + kBetweenLooks;
  const engine::vec3 place = session.Hotel->playerCharacter->GetNode().Position();
  _vainLooks = HasWayBack(*session.Hotel, place) ? 0 : _vainLooks + 1;
  if (_vainLooks != kPatience) return;
  faults.push_back(fmt::format("second {:.0f}: no way leads back from {:.2f}, {:.2f} in {}", now, place.x, place.z,
                               engine::ToName(session.hotel)));
  engine::LogWarning("{}", faults.back());
}

}  // namespace sim
