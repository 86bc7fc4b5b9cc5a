#pragma once

#include "engine/ui/Text.h"

namespace game {

class RoomUpgrader;

/// The sign in a room that lacks water or electricity: what it lacks, and how much less it earns.
class RoomResourcesIndicator : public engine::Component {
 public:
  static void Describe(engine::Fields<RoomResourcesIndicator>& fields);
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void UpdateResources(bool);

  engine::Ref<engine::Text> _percentText;
  engine::Ref<engine::Node> _water, _energy;
  engine::Ref<engine::Node> _upright;  // cancels the scale of the red light, which is stretched over the room
  engine::Ref<RoomUpgrader> _room;
};

}  // namespace game
