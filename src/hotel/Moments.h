#pragma once

#include "engine/data/Fields.h"
#include "hotel/GameEventsService.h"

namespace game {
class GameSession;

/// content/config/Moments.json; all in real seconds.
struct Pace {
  float afterStart = 900;  // of the game, until the first offer
  float betweenOffers = 900;
  float betweenAdverts = 480;  // that nobody asked for
  float calm = 120;            // since anything came before the player, until the next that can wait
  float stillness = 1.5f;      // that he has been standing
  float loadForgotten = 30;    // with the same things in his hands: nobody waits for them
  float betweenPopups = 0;     // that nobody asked for; what he has bought may be shown at any time

  static void Describe(engine::Fields<Pace>& fields) {
    fields.Add<&Pace::afterStart>("afterStart").Add<&Pace::betweenOffers>("betweenOffers");
    fields.Add<&Pace::betweenAdverts>("betweenAdverts");
    fields.Add<&Pace::calm>("calm").Add<&Pace::stillness>("stillness").Add<&Pace::loadForgotten>("loadForgotten");
    fields.Add<&Pace::betweenPopups>("betweenPopups");
  }
};

/// Finds the moment for what nobody asked for: offers, adverts, and lessons that can wait. Whatever it is, it leaves
/// the player time to play after the last one, and doesn't take him from his work.
class Moments : public engine::Mortal {
 public:
  explicit Moments(GameEventsService& events);

  Pace pace;

  /// For an offer: goes on when it may come; it is there as long as the turn is held. Never when the hotel closes
  /// before.
  static engine::Task<Turn> Next(GameSession& hotel, GameEventType type, const engine::Mortal& who);

  /// Nothing has come for a while, and the player neither pays nor brings anything.
  bool IsCalm() const { return IsCalmSince(pace.calm) && ArePopupsApart(); }
  /// It is calm, and the player has been standing for a moment.
  bool HasCome() const { return HasComeAfter(pace.calm); }
  /// The same for what shall come sooner.
  bool HasComeAfter(float calm) const { return HasComeForHelp(calm) && ArePopupsApart(); }
  /// For the beginning of an event and what it offers: before all that can wait, since a short visit shall not miss it.
  bool HasComeForEvent() const;
  /// And for what he needs to play on, whatever else has come before him.
  bool HasComeForHelp(float calm) const;
  /// For who has waited for his turn: an advert may have come first.
  bool ArePopupsApart() const;
  /// And the last offer is long ago.
  bool HasComeForOffer() const { return IsOfferDue() && HasCome(); }
  /// Counts what comes with this turn as an offer.
  Turn AsOffer(Turn turn);
  /// Something has been before the player without a turn.
  void NoteInterruption();
  /// The same for what he has asked for or bought: it is none of the popups that are kept apart.
  void NoteOwnDeed();

 private:
  bool IsRested(float calm) const;
  bool IsCalmSince(float seconds) const;
  bool IsOfferDue() const;
  bool IsAtWork(const GameSession& hotel) const;
  bool HasJustRead() const;
  void WatchPlayer();

  engine::Ref<GameEventsService> _events;
  double _lastEnd = -1, _lastPopupEnd = -1, _lastOfferEnd = -1;  // none came yet
  double _lastStep = 0, _lastRead = 0, _lastLoad = 0;  // when he last walked, had a popup open, took or gave something
  int _load = 0;                                       // things in his hands
};

}  // namespace game
