#pragma once

#include "engine/data/Fields.h"
#include "hotel/GameEventsService.h"

namespace game {
class GameSession;

/// content/config/Moments.json; all in real seconds.
struct Pace {
  float afterStart = 900;  // from the launch of the game to the first offer
  float betweenOffers = 900;
  float betweenAdverts = 480;  // from any advert to the next one that nobody asked for
  float calm = 120;            // without an interruption, before a popup that can wait may appear
  float stillness = 1.5f;      // for which the player has to stand still before a popup
  float loadForgotten = 30;    // after which unchanged items in his hands no longer count as work
  float betweenPopups = 0;     // between popups that nobody asked for; what was bought may be shown at any time

  static void Describe(engine::Fields<Pace>& fields) {
    fields.Add<&Pace::afterStart>("afterStart").Add<&Pace::betweenOffers>("betweenOffers");
    fields.Add<&Pace::betweenAdverts>("betweenAdverts");
    fields.Add<&Pace::calm>("calm").Add<&Pace::stillness>("stillness").Add<&Pace::loadForgotten>("loadForgotten");
    fields.Add<&Pace::betweenPopups>("betweenPopups");
  }
};

/// Finds the right moment for interruptions that the player didn't ask for: offers, adverts, and lessons that can wait.
/// Leaves him time to play after each, and doesn't disturb him while he works.
class Moments : public engine::Mortal {
 public:
  explicit Moments(GameEventsService& events);

  Pace pace;

  /// Waits until an offer may appear, and for its turn. The offer counts as shown for as long as the turn is held.
  /// Never resumes when the hotel closes first.
  static engine::Task<Turn> Next(GameSession& hotel, GameEventType type, const engine::Mortal& who);

  /// The last interruption is long enough ago, and the player neither stands at a price tag nor is busy carrying
  /// things.
  bool IsCalm() const { return IsCalmSince(pace.calm) && ArePopupsApart(); }
  /// It is calm, and the player has stood still for a moment: a popup may open.
  bool HasCome() const { return HasComeAfter(pace.calm); }
  /// Like `HasCome`, with `calm` seconds since the last interruption instead of the usual pause.
  bool HasComeAfter(float calm) const { return HasComeForHelp(calm) && ArePopupsApart(); }
  /// For announcing an event and its offers. True sooner than `HasCome`, so that a short visit doesn't miss them.
  bool HasComeForEvent() const;
  /// For help without which the player can't go on. Ignores `betweenPopups`.
  bool HasComeForHelp(float calm) const;
  /// Whether `betweenPopups` has passed. Ask again after waiting for a turn: an advert may have come first.
  bool ArePopupsApart() const;
  /// Like `HasCome`, and the next offer is due.
  bool HasComeForOffer() const { return IsOfferDue() && HasCome(); }
  /// Makes whatever is shown during this turn count as an offer.
  Turn AsOffer(Turn turn);
  /// Call when something that was shown without a turn, such as an advert, has closed.
  void NoteInterruption();
  /// Call when something that the player asked for or bought has closed. The pause `calm` then begins anew, but not
  /// `betweenPopups`.
  void NoteOwnDeed();

 private:
  bool IsRested(float calm) const;
  bool IsCalmSince(float seconds) const;
  bool IsOfferDue() const;
  bool IsAtWork(const GameSession& hotel) const;
  bool HasJustRead() const;
  void WatchPlayer();

  engine::Ref<GameEventsService> _events;
  // when the last interruption, popup and offer ended; -1: none so far
  double _lastEnd = -1, _lastPopupEnd = -1, _lastOfferEnd = -1;
  double _lastStep = 0, _lastRead = 0, _lastLoad = 0;  // when he last walked, had a popup open, took or gave something
  int _load = 0;                                       // things in his hands
};

}  // namespace game
