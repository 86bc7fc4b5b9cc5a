#pragma once

#include <string>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/base/Date.h"
#include "engine/base/Enum.h"

namespace game::live_events {

/// Saved by number; the names stand in reports.
#define EVENT_OFFER_STEPS(X) X(None, 0) X(modular_event_1, 15) X(modular_event_2, 16) X(modular_event_3, 17)
ENGINE_ENUM(EventOfferStep, EVENT_OFFER_STEPS)

/// A product at a discount for some hours. All hunts share these terms; each has its own product (`EventKit`).
struct EventOffer {
  EventOfferStep step = EventOfferStep::None;
  int minutes = 0;
  float discount = 0;                                                            // share of the price that is taken off
  std::string usualProduct;                                                      // the same product at its usual price
  EventOfferStep ifBought = EventOfferStep::None, ifNot = EventOfferStep::None;  // the offer that follows
  bool canBeRepeated = false;                                                    // in the same event
  static void Describe(engine::Fields<EventOffer>& fields);
};

struct OfferChain {
  EventOfferStep first = EventOfferStep::None;
  int pause = 1;  // minutes between two offers
  std::vector<EventOffer> offers;
  static void Describe(engine::Fields<OfferChain>& fields);
};

/// What a hunt sells in a step of the chain.
struct EventKit {
  std::string product;
  engine::SpriteRef picture;
  static void Describe(engine::Fields<EventKit>& fields);
};

// --- In the record of an event ---

struct RunningOffer {
  EventOfferStep step = EventOfferStep::None;
  engine::Date end;  // local, like all times of an event
  static void Describe(engine::Fields<RunningOffer>& fields) {
    fields.Add<&RunningOffer::step>("Type").Add<&RunningOffer::end>("EndTime");
  }
};

struct ScheduledOffer {
  engine::Date start;
  EventOfferStep step = EventOfferStep::None;
  static void Describe(engine::Fields<ScheduledOffer>& fields) {
    fields.Add<&ScheduledOffer::start>("StartTime").Add<&ScheduledOffer::step>("Type");
  }
};

}  // namespace game::live_events
