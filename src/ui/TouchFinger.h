#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"

namespace game {

/// A hand that presses again and again where the player should tap, with a ring that grows from its fingertip.
class TouchFinger : public engine::Component {
 public:
  engine::Ref<engine::Node> hand;
  engine::Ref<engine::Image> ring;

  static void Describe(engine::Fields<TouchFinger>& fields);
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ShowRing(float progress);
  engine::Tween _presses;
};

}  // namespace game
