#pragma once

#include <epoxy/gl.h>

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/desktop/Program.h"
#include "engine/desktop/TextureStore.h"
#include "engine/render/Quad.h"

namespace engine {

/// Draws the interface: layers of quads. What looks alike goes into one call, also from different layers, unless
/// something between them lies over it.
class QuadPainter {
 public:
  explicit QuadPainter(TextureStore& textures);
  ~QuadPainter();

  /// The later ones on top, to the frame buffer in use. `clip` leads from the world to the screen.
  void Draw(const std::vector<const QuadLayer*>& layers, const mat4& clip);
  static constexpr int kLooks = 8;
  /// Draws something that can't be seen, to the frame buffer in use, in one of all looks that a quad can have.
  void DrawUnseen(int look);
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
  /// What one call has in common.
  struct Look {
    Quad::Kind kind;
    bool isCut;  // by a rectangle, or filled in part
    std::shared_ptr<const Texture> texture;

    bool operator==(const Look&) const = default;
  };
  /// Quads in a row that look alike.
  struct Batch {
    Look look;
    std::size_t first, count;  // corners
  };
  struct Layer {
    std::optional<unsigned> version;  // none before it is filled
    int idleFrames = 0;
    std::vector<Corner> corners;
    std::vector<Batch> batches;
  };
  /// On the screen, from -1 to 1.
  struct Area {
    vec2 min, max;

    bool Overlaps(const Area& other) const {
      return min.x < other.max.x && max.x > other.min.x && min.y < other.max.y && max.y > other.min.y;
    }
  };
  /// What a call draws of one batch.
  struct Piece {
    std::size_t call;
    Area seen;
    std::span<const Corner> corners;
  };

  static void AddCorners(const Quad& quad, std::vector<Corner>& corners);
  static void Fill(Layer& layer, const QuadLayer& from);
  static Area SeenOf(std::span<const Corner> corners, const mat4& clip);
  void Collect(const QuadLayer& from, const mat4& clip);
  void Send();
  void Use(const Look& look, const mat4& clip);

  TextureStore& _textures;
  std::vector<std::unique_ptr<Program>> _programs;  // by kind, each uncut and cut
  std::map<const QuadLayer*, Layer> _layers;
  GLuint _array = 0, _corners = 0, _indices = 0;
  std::size_t _indexed = 0;  // corners that have indices
  std::vector<const Look*> _calls;
  std::vector<Piece> _pieces;
  std::vector<Corner> _sent;
};

}  // namespace engine
