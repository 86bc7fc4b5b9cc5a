#pragma once

#include <epoxy/gl.h>

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <tuple>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Camera;
class ModelView;
struct Mesh;

/// The `isStatic` models that stand still, joined into a few large meshes in world space, with their lighting baked in.
///
/// A model that moves is taken out, and drawn by itself until it has rested for some frames; the models of a new scene
/// are joined without that wait.
class StillWorld {
 public:
  /// Large faces get their shadows for each pixel, small ones for each vertex. `Base` is whatever lies below all
  /// floors.
  enum class Faces { Small, Large, Base };

  StillWorld();
  ~StillWorld();

  /// Joins the models that have come to rest, and takes out those that moved: all at once, or bit by bit while nobody
  /// sees the scene.
  void Update(const std::vector<ModelView*>& models, bool isSeen);
  /// Whether the joined meshes include all changes so far.
  bool IsJoined() const;
  /// The boxes around all models whose shadows have changed since the last call.
  std::vector<Bounds> TakeChanged() { return std::exchange(_changed, {}); }
  bool IsEmpty() const { return _entries.empty() && _cells.empty(); }
  /// Whether the model is part of the joined meshes.
  bool Holds(const ModelView& view) const;
  /// A new number after each change of the joined meshes.
  unsigned Version() const { return _version; }
  /// The box around everything that throws a shadow, and the ground that the shadows fall on.
  Bounds ShadowBounds() const;

  bool IsSeen(const Camera& camera, const mat4& clip) const;
  /// Draws with the program in use, whose attributes are: 0 the position, 1 the colour in sunlight, 2 the colour in
  /// shadow.
  void Draw(const Camera& camera, const mat4& clip, Faces faces) const;
  /// The faces whose shadow may fall on this area, three corners each. Whatever lies flat on the ground throws none.
  /// Call it after `Update`, before any model is destroyed.
  std::vector<vec3> CastersOver(const Bounds& shadowArea) const;

 private:
  /// What the models of a cell share: the place on the grid, the layers, and whether they throw shadows.
  using Place = std::tuple<int, int, unsigned, bool>;

  struct Entry {
    ModelView* view = nullptr;
    const Mesh* mesh = nullptr;
    unsigned placeVersion = 0, layers = 0;
    Color tint;
    int calmFrames = 0;
    std::int64_t lastUpdate = 0;
    bool isHeld = false;
    Place place;
    Bounds box = Bounds::Nothing();
  };
  class Cell;

  bool TakeChange(Entry& entry, ModelView& view) const;
  void LetGo(Entry& entry);
  void TakeIn(Entry& entry);
  void Touch(const Entry& entry);
  void Rebuild(const std::vector<ModelView*>& models, std::size_t mostCells);

  std::unordered_map<std::uint64_t, Entry> _entries;
  std::map<Place, std::unique_ptr<Cell>> _cells;
  std::vector<Bounds> _changed;
  std::int64_t _updates = 0;
  unsigned _version = 0;
};

}  // namespace engine
