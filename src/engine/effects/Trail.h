#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/effects/Effect.h"

namespace engine {

/// A ribbon along the path of its node.
class Trail : public Effect {
 public:
  float seconds = 0.3f;  // how long each part of the ribbon remains
  float width = 0.2f;    // at the node, in its units; tapers to nothing
  Color startColor{1, 1, 1, 0.8f}, endColor{1, 1, 1, 0};

  static void Describe(Fields<Trail>& fields);
  void OnDisabled() override;
  void OnUpdate() override;
  void Paint(const FacingPlane& facing, std::vector<Quad>& quads) const override;

  void Clear() { _places.clear(); }

 private:
  struct Place {
    vec3 position;
    float age;
  };
  std::vector<Place> _places;  // the oldest first
};

}  // namespace engine
