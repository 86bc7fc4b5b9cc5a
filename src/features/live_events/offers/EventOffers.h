#pragma once

#include "core/ReactiveProperty.h"
#include "features/live_events/LiveEvents.h"
#include "ui/LocalizedText.h"
#include "ui/TimedTile.h"

namespace game::live_events {

/// One product after another costs less while creatures are hunted, from the first catch on. Which comes next depends
/// on whether the player bought the last one. How far that is stands in the record of the event.
class EventOffers : public engine::Mortal {
 public:
  EventOffers();

  ReactiveProperty<bool> isRunning;
  /// One has begun, and hasn't come before the player yet.
  bool isNew = false;

  /// None between two of them.
  const EventOffer* Running() const;
  engine::TimeSpan TimeLeft() const;
  /// Goes on to what is due.
  void Update();
  /// The popup of the running one, unless that is there already.
  engine::Completion<bool> Show();

 private:
  void Begin(EventOfferStep step);
  void End(bool wasBought) const;
};

/// For developers: what a kind of event sells, one after the other, whether it runs or not.
engine::Task<> ShowAllOffers(ModularEventType type);

/// With every hotel.
engine::Task<> RunEventOffers(GameSession& hotel);
engine::Task<> PresentEventOffers(GameSession& hotel);

/// On the HUD as long as one runs.
class EventOfferButton : public TimedTile {
 public:
  static void Describe(engine::Fields<EventOfferButton>& fields);
  void OnCreated() override;
  void OnEnabled() override;

 private:
  engine::Ref<LocalizedText> _discount;
};

/// What products may hold: so many tools of the running event. Whose purchase comes after its end gets as many gems as
/// they cost.
void RegisterEventTools();

}  // namespace game::live_events
