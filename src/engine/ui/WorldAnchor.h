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

  Ref<Node> target;  // stays where it was once that is gone
  vec3 offset{0};

  static void Describe(Fields<WorldAnchor>& fields);
  void OnLateUpdate() override { Follow(); }
  void Follow();
};

/// Turns a sign in the world towards whoever looks.
class FacesCamera : public Component {
 public:
  static constexpr LatePhase kLatePhase = LatePhase::Widgets;

  static void Describe(Fields<FacesCamera>&) {}
  void OnLateUpdate() override;
};

}  // namespace engine
