#pragma once

#include "core/ReactiveProperty.h"
#include "features/live_events/LiveEvents.h"
#include "ui/LocalizedText.h"
#include "ui/TimedTile.h"

namespace game::live_events {

/// During a hunt, from the first catch on, one product after another is sold at a discount. Which one comes next
/// depends on whether the player bought the last one. The event's record holds the running offer and the next one.
class EventOffers : public engine::Mortal {
 public:
  EventOffers();

  ReactiveProperty<bool> isRunning;
  /// An offer has begun, and its popup is still to come.
  bool isNew = false;

  /// Null between two offers.
  const EventOffer* Running() const;
  engine::TimeSpan TimeLeft() const;
  /// Ends or begins the offer that is due.
  void Update();
  /// Shows the popup of the running offer, unless it is open already.
  engine::Completion<bool> Show();

 private:
  void Begin(EventOfferStep step);
  void End(bool wasBought) const;
};

/// For developers: shows all offers of a kind of event, one after the other, whether the event runs or not.
engine::Task<> ShowAllOffers(ModularEventType type);

/// Both run while the hotel is open.
engine::Task<> RunEventOffers(GameSession& hotel);
engine::Task<> PresentEventOffers(GameSession& hotel);

/// On the HUD as long as an offer runs.
class EventOfferButton : public TimedTile {
 public:
  static void Describe(engine::Fields<EventOfferButton>& fields);
  void OnCreated() override;
  void OnEnabled() override;

 private:
  engine::Ref<LocalizedText> _discount;
};

/// Lets products contain tools of the running event. If a purchase arrives after the event's end, the player gets gems
/// of the same worth.
void RegisterEventTools();

}  // namespace game::live_events
