#pragma once

#include "core/GameEventSystem.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

/// Shows on the HUD how long a borrowed vehicle stays.
class TransportUiController : public engine::Component {
 public:
  static void Describe(engine::Fields<TransportUiController>&) {}
  void OnStarted() override;

 private:
  void Events_Listener(const IEvent& evt);
  void Show(bool isInUse);
};

}  // namespace game
