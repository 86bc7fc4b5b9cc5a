/*
 * Gives flying icons a canvas of their own, as a child of the canvas on which they land.
 */
#include "hotel/hud/FlightLayer.h"

#include <algorithm>

#include "engine/scene/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

namespace game {

engine::Canvas* ScreenCanvasOf(const engine::Node& node) {
  engine::Canvas* outermost = nullptr;
  for (const engine::Node* place = &node; place; place = place->Parent()) {
    // Keeps climbing after a hit, so an outer canvas replaces a nested one.
    if (auto* canvas = place->Get<engine::Canvas>()) outermost = canvas;
  }
  return outermost && !outermost->isInWorld ? outermost : nullptr;
}

engine::Node& CreateFlightLayer(const engine::Node& from, const engine::Node& to) {
  // `to` must lie under a screen canvas; `from` may be in the world.
  engine::Canvas& own = *ScreenCanvasOf(to);
  const engine::Canvas* other = ScreenCanvasOf(from);
  engine::Node& layer = own.GetNode().CreateChild("Flight");
  layer.Add<engine::Rectangle>().size = own.GetNode().Need<engine::Rectangle>().Size();
  // Orders 3 and 5 give 6.
  layer.Add<engine::Canvas>().order = std::max(own.order, other ? other->order : own.order) + 1;
  return layer;
}

}  // namespace game
