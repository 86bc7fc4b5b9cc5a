#pragma once

#include "engine/scene/Node.h"

namespace game {

/// Switches objects below an animator on and off while one of its states plays.
class AnimationStateItemTracker : public engine::Component {
 public:
  std::string state;
  std::vector<std::string> itemsToActivate, itemsToDeactivate;

  static void Describe(engine::Fields<AnimationStateItemTracker>& fields);
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Entered(const std::string& name) { Switch(name, true); }
  void Left(const std::string& name) { Switch(name, false); }
  void Switch(const std::string& name, bool isEntered);
  void SwitchBelow(engine::Node& node, bool isEntered);
};

}  // namespace game
