#pragma once

#include <memory>
#include <vector>

#include "engine/render/Quad.h"
#include "engine/scene/Component.h"

namespace engine {

/// The directions of a picture plane, for what always faces the camera.
struct FacingPlane {
  vec3 right, up;
};

/// Something short-lived made of quads: in the world, or on top of the interface when its node belongs to that.
class Effect : public Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override;
  /// Adds what is to be seen now. Not called when nobody looks.
  virtual void Paint(const FacingPlane& facing, std::vector<Quad>& quads) const = 0;
};

/// All effects, handed to the renderer as layers of quads.
class Effects {
 public:
  /// After the interface has laid out its own layers.
  void Paint();

 private:
  friend class Effect;
  QuadLayer& LayerOf(unsigned layers);

  std::vector<Effect*> _active;
  std::vector<std::unique_ptr<QuadLayer>> _layers;
};

void RegisterEffectTypes();

}  // namespace engine
