#include "hotel/Moments.h"

#include <algorithm>
#include <utility>

#include "core/ServiceLocator.h"
#include "core/TimeService.h"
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

/// Whether the event shows something that the player has just bought, reached or asked to see.
bool IsOwnDeed(GameEventType type) {
  return type == GameEventType::UnlockZoneShow || type == GameEventType::StarsPopupShow;
}

int CountLoad(const GameSession& hotel) {
  const auto player = FindPlayer(hotel);
  return player && player->carryHandler ? player->carryHandler->holder->CurrentBoxesCount() : 0;
}

}  // namespace

Moments::Moments(GameEventsService& events) : _events(events) {
  engine::App::Get().assets.Read("Moments", pace);
  if (kit::Kit::Exists()) kit::Kit::Get().adverts.pace.betweenInterstitials = pace.betweenAdverts;
  events.OnGameEventStateChanged.Add({*this, [this](GameEventType type, bool hasBegun) {
                                        if (hasBegun) return;
                                        IsOwnDeed(type) ? NoteOwnDeed() : NoteInterruption();
                                      }});
  The<TimeService>().SubscribeOnUpdate({*this, [this](float) { WatchPlayer(); }});
}

void Moments::WatchPlayer() {
  const auto* hotel = ServiceLocator<GameSession>::Get();
  if (!hotel) return;
  if (IsWalking(*hotel)) _lastStep = Now();
  if (_events->LaunchIsBlocked()) _lastRead = Now();
  if (std::exchange(_load, CountLoad(*hotel)) != _load) _lastLoad = Now();
}

/// The player stands on a zone where he can buy something, or is busy carrying things.
bool Moments::IsAtWork(const GameSession& hotel) const {
  if (!FindPlayer(hotel)) return false;
  if (_load > 0 && Now() < _lastLoad + pace.loadForgotten) return true;
  return std::ranges::any_of(hotel.Hotel->UpgradableObjects, [](const auto& object) {
    const UnlockZone* zone = object ? object->PriceZone() : nullptr;
    return zone && zone->IsShown() && zone->Character();
  });
}

/// Whether a popup has closed so recently that the player's thumb could hit a button of the next one by accident.
bool Moments::HasJustRead() const { return Now() < _lastRead + pace.stillness / 2; }

void Moments::NoteInterruption() { _lastEnd = _lastPopupEnd = Now(); }
void Moments::NoteOwnDeed() { _lastEnd = Now(); }

bool Moments::IsRested(float calm) const { return _lastEnd < 0 || Now() >= _lastEnd + calm; }

bool Moments::ArePopupsApart() const { return _lastPopupEnd < 0 || Now() >= _lastPopupEnd + pace.betweenPopups; }

bool Moments::IsOfferDue() const {
  return Now() >= (_lastOfferEnd < 0 ? pace.afterStart : _lastOfferEnd + pace.betweenOffers);
}

bool Moments::IsCalmSince(float seconds) const {
  const auto* hotel = ServiceLocator<GameSession>::Get();
  return IsRested(seconds) && !_events->IsBusy() && !_events->HasRequests() && !(hotel && IsAtWork(*hotel));
}

bool Moments::HasComeForHelp(float calm) const {
  return Now() >= _lastStep + pace.stillness && !HasJustRead() && IsCalmSince(calm);
}

/// Asks for less calm than `HasCome`, since a busy player seldom stands still and often buys something. With half the
/// `stillness`, an event also gets in before a lesson that waits for all of it.
bool Moments::HasComeForEvent() const {
  return Now() >= _lastStep + pace.stillness / 2 && !HasJustRead() && IsCalmSince(pace.calm / 4) && ArePopupsApart();
}

engine::Task<Turn> Moments::Next(GameSession& hotel, GameEventType type, const engine::Mortal& who) {
  auto& moments = The<Moments>();
  for (;;) {
    co_await engine::Until([&moments] { return moments.HasComeForOffer(); });
    const Turn turn = co_await The<GameEventsService>().TryShowEvent(type, who);
    const bool isStillGood =
        moments.IsOfferDue() && moments.IsRested(moments.pace.calm) && moments.ArePopupsApart() && !IsWalking(hotel);
    if (isStillGood) co_return moments.AsOffer(turn);  // an advert may have been shown while this waited for its turn
  }
}

/// The time until the next offer counts from the end of this one.
Turn Moments::AsOffer(Turn turn) {
  const void* shown = turn.get();
  return Turn(shown, [self = engine::Ref(*this), turn = std::move(turn)](const void*) mutable {
    if (self) self->_lastOfferEnd = Now();
    turn.reset();
  });
}

}  // namespace game
