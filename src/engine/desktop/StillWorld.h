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

/// The models that stand still, joined to a few large meshes in the world's space, with their light worked out.
///
/// What moves leaves them and comes back after some calm frames; a scene that comes as a whole is taken in at once.
class StillWorld {
 public:
  /// Large faces get their shadows pixel by pixel, small ones corner by corner. The base lies under all the floors.
  enum class Faces { Small, Large, Base };

  StillWorld();
  ~StillWorld();

  /// Takes in what came to rest and lets go of what moved: all at once, or bit by bit while nobody sees it.
  void Update(const std::vector<ModelView*>& models, bool isSeen);
  /// Whether everything is joined that came or went.
  bool IsJoined() const;
  /// The boxes around all whose shadows have changed since the last call.
  std::vector<Bounds> TakeChanged() { return std::exchange(_changed, {}); }
  bool IsEmpty() const { return _entries.empty() && _cells.empty(); }
  /// Whether a model is drawn from here.
  bool Holds(const ModelView& view) const;
  /// Another one after each change of the joined meshes.
  unsigned Version() const { return _version; }
  /// Around everything; where shadows fall counts, too.
  Bounds ShadowBounds() const;

  bool IsSeen(const Camera& camera, const mat4& clip) const;
  /// With the program in use: 0 is the position, 1 the colour in the sun, 2 that in the shade.
  void Draw(const Camera& camera, const mat4& clip, Faces faces) const;
  /// The faces of all whose shadow may fall here, three corners each. Whatever lies flat on the ground throws none.
  /// Only from one update to the next model that goes.
  std::vector<vec3> CastersOver(const Bounds& shadowArea) const;

 private:
  /// The place on a grid, the layers, and whether it throws shadows.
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
