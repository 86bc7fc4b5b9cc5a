#pragma once

#include <epoxy/gl.h>

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/base/Math.h"
#include "engine/desktop/Program.h"

namespace engine {

class Camera;
class ModelView;

/// Soft shadows on the ground under everything that moves: the box of each model, stretched away from the sun. They are
/// drawn to the alpha channel of the world's surface, which holds how much sunlight arrives; where two overlap, the
/// darker one counts.
class MovingShadows {
 public:
  MovingShadows();
  ~MovingShadows();
  void Draw(const Camera& camera, const std::vector<ModelView*>& models);

 private:
  struct Shape {
    Bounds bounds;  // of the model with all of its parts, in the space of its node
    unsigned treeVersion = 0;
    std::int64_t lastFrame = 0;
  };
  struct Corner {
    vec3 position;
    /// Along the model's axes: the offset from its foot's shadow, the way from there to its top's shadow, and half its
    /// size.
    vec2 place, sweep, half;
    float strength, softness;
  };

  const Bounds& BoundsOf(ModelView& view);
  void AddSpot(const ModelView& view, const Bounds& box);

  Program _program;
  GLuint _array = 0, _buffer = 0;
  std::vector<Corner> _corners;
  std::unordered_map<std::uint64_t, Shape> _shapes;
};

}  // namespace engine
