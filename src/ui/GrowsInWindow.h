#pragma once

#include "engine/scene/Node.h"
#include "engine/ui/Rectangle.h"

namespace game {

/// Sits on a popup that fills the screen: where letters are small and there is room around the card, all of it grows.
class GrowsInWindow : public engine::Component {
 public:
  static void Describe(engine::Fields<GrowsInWindow>& fields);
  void OnEnabled() override { Fit(); }
  void OnLateUpdate() override { Fit(); }

 private:
  void Fit();
  engine::Ref<engine::Rectangle> _card;
};

}  // namespace game
