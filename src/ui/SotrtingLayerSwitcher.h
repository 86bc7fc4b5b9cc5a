#pragma once

#include "engine/ui/Canvas.h"

namespace game {

/// Gives all canvases below it the drawing order of the canvas above it.
class SotrtingLayerSwitcher : public engine::Component {
 public:
  static void Describe(engine::Fields<SotrtingLayerSwitcher>&) {}
  void OnCreated() override {
    const engine::Node* parent = GetNode().Parent();
    const auto* above = parent ? parent->GetAbove<engine::Canvas>() : nullptr;
    if (!above) return;
    for (engine::Canvas* canvas : GetNode().GetAllBelow<engine::Canvas>(true)) canvas->order = above->order;
  }
};

}  // namespace game
