#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game::live_events {

/// Beside a MoneyCounter: shows the tools of the event that runs, on whichever panel it stands; hidden without one.
class EventCounter : public engine::Component {
 public:
  static void Describe(engine::Fields<EventCounter>&) {}
  void OnEnabled() override;
};

}  // namespace game::live_events
