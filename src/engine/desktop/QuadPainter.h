#pragma once

#include <epoxy/gl.h>

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "engine/desktop/Program.h"
#include "engine/desktop/TextureStore.h"
#include "engine/render/Quad.h"

namespace engine {

/// Draws the interface: layers of quads, each kept on the graphics card until it changes.
class QuadPainter {
 public:
  explicit QuadPainter(TextureStore& textures);
  ~QuadPainter();

  /// To the frame buffer in use. `clip` leads from the world to the screen.
  void Draw(const QuadLayer& layer, const mat4& clip);
  /// Lets go of layers that were not drawn for long.
  void Clean();

 private:
  /// One corner of a quad. Distances are canvas units, from the middle of the quad.
  struct Corner {
    vec3 position;
    vec2 place, half;  // where in the quad; half of its size
    vec2 texture;
    std::uint8_t fill[4], edge[4];
    vec4 shape;  // radius, width of the border, softness; for letters: canvas units for a whole step of distance
    vec3 shown;  // from, to; 1 when radial
    vec3 cut;    // place in the rectangle that cuts it; height of the faded part
  };
  /// Quads in a row that one call can draw.
  struct Batch {
    Quad::Kind kind;
    bool isCut;  // by a rectangle, or filled in part
    std::shared_ptr<const Texture> texture;
    int first = 0, count = 0;
  };
  struct Layer {
    GLuint array = 0, buffer = 0;
    unsigned version = 0;
    bool isFilled = false;
    int idleFrames = 0;
    std::vector<Batch> batches;
  };

  void Fill(Layer& layer, const QuadLayer& from);
  static void AddCorners(const Quad& quad, std::vector<Corner>& corners);
  static void Release(Layer& layer);
  const Program& ProgramFor(const Batch& batch);

  TextureStore& _textures;
  std::array<std::unique_ptr<Program>, 6> _programs;
  std::map<const QuadLayer*, Layer> _layers;
};

}  // namespace engine
