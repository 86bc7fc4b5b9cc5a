#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace engine {

/// Where a point of the world is seen on a canvas of the screen: from its middle, in canvas units.
vec2 PlaceOnCanvas(const Node& canvas, vec3 worldPoint);

/// Keeps a widget of the screen over a point of the world.
class WorldAnchor : public Component {
 public:
  static constexpr LatePhase kLatePhase = LatePhase::Widgets;

  Ref<Node> target;  // once this is gone, the widget stays where it was
  vec3 offset{0};

  static void Describe(Fields<WorldAnchor>& fields);
  void OnLateUpdate() override { Follow(); }
  void Follow();
};

/// Keeps a sign in the world parallel to the screen.
class FacesCamera : public Component {
 public:
  static constexpr LatePhase kLatePhase = LatePhase::Widgets;

  static void Describe(Fields<FacesCamera>&) {}
  void OnLateUpdate() override;
};

}  // namespace engine
