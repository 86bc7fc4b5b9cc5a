#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game::live_events {

/// Beside a `MoneyCounter`, on any panel: makes it count the tools of the running event; hidden when none runs. With
/// `countsTickets` it counts the tickets instead, and is hidden in the hunts.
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
