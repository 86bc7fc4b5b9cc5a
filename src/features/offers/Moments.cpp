/*
 * Holds offers back until enough time has passed and the player stands still, then queues for a
 * turn among the other game events. The turn it hands out is wrapped, so that letting go of it
 * starts the next pause.
 */
#include "features/offers/Moments.h"

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerMovement.h"

namespace game::offers {

namespace {

double Now() { return engine::App::Get().time.realNow; }

bool IsWalking(const GameSession& hotel) {
  const auto player = hotel.Hotel ? hotel.Hotel->playerCharacter : engine::Ref<PlayerCharacter>();
  return player && player->movement && player->movement->IsActiveMoving();
}

}  // namespace

Moments::Moments() { engine::App::Get().assets.Read("OfferPace", _pace); }

// With the default pace the first offer may come at 180 s; if it goes at 400 s, the next may come
// at 1300 s.
bool Moments::IsDue() const { return _lastEnd < 0 ? Now() >= _pace.afterStart : Now() >= _lastEnd + _pace.between; }

engine::Task<Turn> Moments::Next(GameSession& hotel, GameEventType type, const engine::Mortal& who) {
  auto& moments = The<Moments>();
  for (;;) {
    // Walking restarts the count, so the player must stand still for the whole time without a
    // break.
    co_await engine::Until([&hotel, &moments, since = Now()]() mutable {
      if (IsWalking(hotel)) since = Now();
      return moments.IsDue() && Now() >= since + moments._pace.stillness;
    });
    const Turn turn = co_await The<GameEventsService>().TryShowEvent(type, who);
    if (moments.IsDue() && !IsWalking(hotel)) co_return moments.Follow(turn);  // others may have come first
  }
}

/// The pause begins when the offer has gone.
Turn Moments::Follow(Turn turn) {
  const void* shown = turn.get();
  return Turn(shown, [self = engine::Ref(*this), turn = std::move(turn)](const void*) mutable {
    // Set before the turn is released, so whoever gets the next one already finds the pause
    // running.
    if (self) self->_lastEnd = Now();
    turn.reset();
  });
}

}  // namespace game::offers
