#pragma once

#include <memory>
#include <vector>

#include "engine/render/Quad.h"
#include "engine/scene/Component.h"

namespace engine {

/// The axes from which an effect builds its quads: the camera's, or in the interface those of its own node.
struct FacingPlane {
  vec3 right, up;
};

/// A visual effect made of quads: in the world, or on top of the interface when its node belongs to that.
class Effect : public Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override;
  /// Adds the quads of this frame. Never called in a run without a window.
  virtual void Paint(const FacingPlane& facing, std::vector<Quad>& quads) const = 0;
};

/// All effects, handed to the renderer as layers of quads.
class Effects {
 public:
  /// Call it after the interface has laid out its own layers.
  void Paint();

 private:
  friend class Effect;
  QuadLayer& LayerOf(unsigned layers);

  std::vector<Effect*> _active;
  std::vector<std::unique_ptr<QuadLayer>> _layers;
};

void RegisterEffectTypes();

}  // namespace engine
