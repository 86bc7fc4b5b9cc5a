#pragma once

#include "engine/scene/Component.h"

namespace sim {

/// Walks the character of a scene by the floating joystick. Stands in for the game's own movement until that is there.
class Walker : public engine::Component {
 public:
  void OnUpdate() override;

 private:
  engine::vec2 _origin{0};
  bool _isHeld = false;
};

void MakeWalk(engine::Node& character);

}  // namespace sim
