#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game::live_events {

/// Beside a MoneyCounter: shows the tools of the event that runs, on whichever panel it stands; hidden without one. Or
/// its tickets, hidden in the hunts.
class EventCounter : public engine::Component {
 public:
  static void Describe(engine::Fields<EventCounter>& fields) {
    fields.Add<&EventCounter::_countsTickets>("countsTickets");
  }
  void OnEnabled() override;

 private:
  bool _countsTickets = false;
};

}  // namespace game::live_events
