#pragma once

#include "engine/scene/Node.h"
#include "engine/ui/Rectangle.h"

namespace game {

/// Shows the joystick where the finger went down; the knob follows the finger as far as the ring allows.
class Joystick : public engine::Component {
 public:
  engine::Ref<engine::Rectangle> base, knob;

  static void Describe(engine::Fields<Joystick>& fields);
  void OnUpdate() override;
};

}  // namespace game
