#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace game {
class ActivateZone;
}
namespace game::live_events {

/// Beside an `InteractionWithZone` of the player. Zones ignore him while he catches, and only ask when he enters: a tag
/// that he reached meanwhile would lie dead under his feet.
class MissedZones : public engine::Component {
 public:
  static void Describe(engine::Fields<MissedZones>&) {}
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

  /// Afterwards he enters those in which he still stands.
  void SetCatching(bool isCatching);

 private:
  std::vector<engine::Ref<ActivateZone>> _missed;
  bool _isCatching = false;
};

}  // namespace game::live_events
