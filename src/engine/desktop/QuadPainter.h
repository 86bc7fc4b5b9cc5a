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

/// Draws the interface and effects: layers of quads. Quads with the same shader and texture share a draw call, even
/// across layers, as long as that doesn't change what covers what.
class QuadPainter {
 public:
  explicit QuadPainter(TextureStore& textures);
  ~QuadPainter();

  /// Draws the layers to the frame buffer in use, later ones on top. `clip` leads from the world to the screen.
  void Draw(const std::vector<const QuadLayer*>& layers, const mat4& clip);
  static constexpr int kLooks = 8;
  /// Draws an invisible quad to the frame buffer in use, so that the driver compiles the shader for this one of
  /// `kLooks` combinations of quad kind, clipping and texture.
  void DrawUnseen(int look);
  /// Frees the vertices of layers that haven't been drawn for a while.
  void Clean();

 private:
  /// One corner of a quad. Distances are canvas units, from the middle of the quad.
  struct Corner {
    vec3 position;
    vec2 place, half;  // offset from the middle; half of the quad's size
    vec2 texture;
    std::uint8_t fill[4], edge[4];
    vec4 shape;  // radius, border width, softness; letters only: canvas units from value 0 to 1 of the distance field
    vec3 shown;  // `fillFrom`, `fillTo` and `isRadial` of the quad
    vec3 cut;    // position in the clip rectangle, 0 to 1; the share of its height that fades
  };
  /// What all quads of one draw call have in common.
  struct Look {
    Quad::Kind kind;
    bool isCut;  // clipped to a rectangle, or filled only in part
    std::shared_ptr<const Texture> texture;

    bool operator==(const Look&) const = default;
  };
  /// Consecutive quads with the same `Look`.
  struct Batch {
    Look look;
    std::size_t first, count;  // of the layer's corners
  };
  struct Layer {
    std::optional<unsigned> version;  // none before it is filled
    int idleFrames = 0;
    std::vector<Corner> corners;
    std::vector<Batch> batches;
  };
  /// An area of the screen, which reaches from -1 to 1.
  struct Area {
    vec2 min, max;

    bool Overlaps(const Area& other) const {
      return min.x < other.max.x && max.x > other.min.x && min.y < other.max.y && max.y > other.min.y;
    }
  };
  /// The part of a draw call that comes from one batch.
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
  std::vector<std::unique_ptr<Program>> _programs;  // for each kind: without and with clipping
  std::map<const QuadLayer*, Layer> _layers;
  GLuint _array = 0, _corners = 0, _indices = 0;
  std::size_t _indexed = 0;  // how many corners the index buffer is long enough for
  std::vector<const Look*> _calls;
  std::vector<Piece> _pieces;
  std::vector<Corner> _sent;
};

}  // namespace engine
