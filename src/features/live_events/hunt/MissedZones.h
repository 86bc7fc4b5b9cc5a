#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace game {
class ActivateZone;
}
namespace game::live_events {

/// Stands beside an `InteractionWithZone` of the player. Zones that he enters during a catch ignore him, and only
/// notice him as he enters: without this, he would have to leave such a zone, and enter it again.
class MissedZones : public engine::Component {
 public:
  static void Describe(engine::Fields<MissedZones>&) {}
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

  /// Once the catch is over, makes the player enter the zones in which he still stands.
  void SetCatching(bool isCatching);

 private:
  std::vector<engine::Ref<ActivateZone>> _missed;
  bool _isCatching = false;
};

}  // namespace game::live_events
