#include "hotel/Moments.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/CharacterItemsHolder.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerMovement.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "kit/Kit.h"

namespace game {

namespace {

double Now() { return engine::App::Get().time.realNow; }

engine::Ref<PlayerCharacter> FindPlayer(const GameSession& hotel) {
  return hotel.Hotel ? hotel.Hotel->playerCharacter : engine::Ref<PlayerCharacter>();
}

bool IsWalking(const GameSession& hotel) {
  const auto player = FindPlayer(hotel);
  return player && player->movement && player->movement->IsActiveMoving();
}

/// He stands on a tag, or somebody waits for what he brings.
bool IsAtWork(const GameSession& hotel) {
  const auto player = FindPlayer(hotel);
  if (!player) return false;
  if (player->carryHandler && player->carryHandler->holder->CurrentBoxesCount() > 0) return true;
  return std::ranges::any_of(hotel.Hotel->UpgradableObjects, [](const auto& object) {
    const UnlockZone* zone = object ? object->PriceZone() : nullptr;
    return zone && zone->IsShown() && zone->Character();
  });
}

}  // namespace

Moments::Moments(GameEventsService& events) : _events(events) {
  engine::App::Get().assets.Read("Moments", pace);
  if (kit::Kit::Exists()) kit::Kit::Get().adverts.pace.betweenInterstitials = pace.betweenAdverts;
  events.OnGameEventStateChanged.Add({*this, [this](GameEventType, bool hasBegun) {
                                        if (!hasBegun) NoteInterruption();
                                      }});
}

void Moments::NoteInterruption() { _lastEnd = Now(); }

bool Moments::IsRested() const { return _lastEnd < 0 || Now() >= _lastEnd + pace.calm; }

bool Moments::IsOfferDue() const {
  return Now() >= (_lastOfferEnd < 0 ? pace.afterStart : _lastOfferEnd + pace.betweenOffers);
}

bool Moments::IsCalm() const {
  const auto* hotel = ServiceLocator<GameSession>::Get();
  return IsRested() && !_events->IsBusy() && !_events->HasRequests() && !(hotel && IsAtWork(*hotel));
}

engine::Task<Turn> Moments::Next(GameSession& hotel, GameEventType type, const engine::Mortal& who) {
  auto& moments = The<Moments>();
  for (;;) {
    co_await engine::Until([&hotel, &moments, since = Now()]() mutable {
      if (IsWalking(hotel)) since = Now();
      return moments.IsOfferDue() && Now() >= since + moments.pace.stillness && moments.IsCalm();
    });
    const Turn turn = co_await The<GameEventsService>().TryShowEvent(type, who);
    const bool isStillGood = moments.IsOfferDue() && moments.IsRested() && !IsWalking(hotel);
    if (isStillGood) co_return moments.Follow(turn);  // others may have come first
  }
}

/// The pause begins when the offer has gone.
Turn Moments::Follow(Turn turn) {
  const void* shown = turn.get();
  return Turn(shown, [self = engine::Ref(*this), turn = std::move(turn)](const void*) mutable {
    if (self) self->_lastOfferEnd = Now();
    turn.reset();
  });
}

}  // namespace game
