/*
 * Shifts or resizes a widget once, on creation, by the height with which it reaches above the safe
 * area. The top edge is measured in the space of the nearest canvas above it; without such a
 * canvas nothing happens.
 */
#include "ui/SafeAreaFitter.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Rectangle.h"

namespace game {

using engine::vec2;
using engine::vec3;

std::optional<engine::vec4> SafeAreaFitter::safeArea;

namespace {

constexpr float kLargestOverlap = 100;

}  // namespace

void SafeAreaFitter::Describe(engine::Fields<SafeAreaFitter>& fields) {
  fields.Add<&SafeAreaFitter::_avoidType>("avoidType").Add<&SafeAreaFitter::_alwaysUse>("alwaysUse");
}

void SafeAreaFitter::OnCreated() {
  const auto* canvas = GetNode().GetAbove<engine::Canvas>();
  if (!canvas) return;
  const engine::vec4 safe = safeArea.value_or(engine::App::Get().interface.SafeArea());
  const float safeTop = safe.y + safe.w / canvas->Factor();
  const float canvasHeight = canvas->GetNode().Need<engine::Rectangle>().Size().y;

  auto& rectangle = GetNode().Need<engine::Rectangle>();
  const vec2 corner = rectangle.Corner() + rectangle.Size();
  // Adding half the canvas height turns a height counted from the middle into one counted from the
  // bottom.
  const float top = canvas->GetNode().ToLocal(GetNode().ToWorld(vec3(corner, 0))).y + canvasHeight / 2;
  if (top <= safeTop && !_alwaysUse) return;
  // With `_alwaysUse` the whole strip above `safeTop` counts, wherever the widget ends. On a
  // canvas 1920 high with `safeTop` at 1800 that is 120, cut to 100.
  const float overlap = std::clamp((_alwaysUse ? canvasHeight : top) - safeTop, 0.0f, kLargestOverlap);

  switch (_avoidType) {
    case SafeAreaAvoidType::None: break;
    case SafeAreaAvoidType::Offset: rectangle.SetUpperRightInset(rectangle.UpperRightInset() - vec2(0, overlap)); break;
    case SafeAreaAvoidType::Size: rectangle.size.y += overlap; break;
    case SafeAreaAvoidType::Move: rectangle.SetPosition(rectangle.Position() + vec2(0, overlap)); break;
  }
}

}  // namespace game
