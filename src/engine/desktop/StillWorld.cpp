/*
 * Joins still models into one mesh for each 8-metre square of ground, layer mask and shadow
 * setting, so that they are drawn with few calls. `Update` compares the static models with what
 * their entries remember: changed ones leave their cell, calm ones enter one, and both mark the
 * cell as touched. `Rebuild` then joins touched cells afresh, with the geometry worked out in
 * parallel and sent to the graphics card afterwards. Drawing skips cells and patches outside the
 * view. The boxes of shadow casters that came or went gather in `_changed` until `TakeChanged`
 * collects them.
 */
#include "engine/desktop/StillWorld.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>
#include <functional>
#include <utility>

#include "engine/base/LongWork.h"
#include "engine/camera/Camera.h"
#include "engine/desktop/Light.h"
#include "engine/desktop/View.h"
#include "engine/model/ModelView.h"
#include "engine/scene/Node.h"
#include "engine/task/InParallel.h"

namespace engine {

namespace {

constexpr int kCalmFrames = 8;            // frames until a model that was moved counts as still again
constexpr std::size_t kWholeScene = 50;   // this many new models at once count as a new scene
constexpr std::size_t kUnseenCells = 12;  // cells that are joined in one frame while nobody sees the world
// Metres.
constexpr float kCellSize = 8;
constexpr float kPatchSize = 2, kWideFace = 3;
constexpr float kLargeEdge = 0.9f;
// A vertex above the floor height counts as a shadow caster, and a face wholly below it counts as
// large whatever its size. A face wholly below the base height goes to `Base`.
constexpr float kFloorHeight = 0.1f, kBaseHeight = -0.03f;
constexpr float kFlat = 0.05f;  // faces that end below this height throw no shadow

/// The game's usual camera never turns, so faces that it only sees from behind are left out of its picture.
const vec3 kUsualForward{0, -0.743145f, 0.669131f};
constexpr float kWidestAngle = 0.317f;  // sine of 18.5 degrees: half of the view, corner to corner

/// Whole scenes are always seen from afar, where the coarse mesh will do.
const Mesh& SeenFromAfar(ModelView& view) {
  // The view must have a mesh; `Update` takes in no model without one.
  const Mesh& near = *view.GetMesh();
  return near.far ? *near.far : near;
}

// Compares boxes and not exact shapes, so a slanting face may be let through although its shadow
// misses the area. A face that is turned away from both the sky and the sun is dropped.
bool ThrowsShadowTo(const Bounds& area, const vec3 (&face)[3]) {
  const vec3 front = glm::cross(face[1] - face[0], face[2] - face[0]);
  const bool isSeenFromAbove = front.y > 0, isSeenBySun = glm::dot(front, light::kUpToSun) > 0;
  if (!isSeenFromAbove && !isSeenBySun) return false;
  const Bounds box{glm::min(face[0], glm::min(face[1], face[2])), glm::max(face[0], glm::max(face[1], face[2]))};
  return box.max.y > kFlat && light::WithShadow(box).Overlaps(area);
}

struct StillVertex {
  vec3 position;
  std::array<std::uint8_t, 4> lit, shaded;
};

/// Faces that are neighbours both in the world and in the index buffer.
struct Patch {
  Bounds bounds = Bounds::Nothing();
  std::size_t first = 0, count = 0;
};

/// Ranges of the bound index buffer, drawn with one call.
class Ranges {
 public:
  // Patches have to come in the order of the index buffer for neighbours to merge. With 30 indices
  // at 0, 12 at 30 and 6 at 60, the first two patches become one range of 42, and the third starts
  // a new range at byte 240.
  void Add(const Patch& patch) {
    if (_counts.empty() || patch.first != _end) {
      _starts.push_back(reinterpret_cast<const void*>(patch.first * sizeof(std::uint32_t)));
      _counts.push_back(0);
    }
    _counts.back() += static_cast<GLsizei>(patch.count);
    _end = patch.first + patch.count;
  }
  void Draw() const {
    glMultiDrawElements(GL_TRIANGLES, _counts.data(), GL_UNSIGNED_INT, _starts.data(),
                        static_cast<GLsizei>(_counts.size()));
  }

 private:
  std::vector<const void*> _starts;
  std::vector<GLsizei> _counts;
  std::size_t _end = 0;
};

}  // namespace

/// The joined models of one square of ground.
class StillWorld::Cell {
 public:
  explicit Cell(const Place& place) : layers(std::get<2>(place)), castsShadow(std::get<3>(place)) {
    glGenVertexArrays(1, &_array);
    glGenBuffers(2, _buffers);
  }
  ~Cell() {
    glDeleteBuffers(2, _buffers);
    glDeleteVertexArrays(1, &_array);
  }
  Cell(const Cell&) = delete;
  Cell& operator=(const Cell&) = delete;

  /// Touches nothing but this cell, since cells are joined in parallel.
  void Join(const std::vector<ModelView*>& models) {
    // `_vertices` and `_indices` aren't cleared here, because `Send` has given them up. Two joins
    // without a `Send` between them would leave the old faces in the mesh.
    bounds = casters = Bounds::Nothing();
    FacesByPart faces;
    for (ModelView* view : models) Add(*view, faces);
    for (int part = 0; part < kParts; ++part) CutInPatches(static_cast<Part>(part), faces[part]);
  }

  // Needs the OpenGL context, unlike `Join`. The vertex array remembers the attributes and the
  // index buffer, which is why `Draw` binds nothing else.
  void Send() {
    glBindVertexArray(_array);
    glBindBuffer(GL_ARRAY_BUFFER, _buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(_vertices.size() * sizeof(StillVertex)), _vertices.data(),
                 GL_STATIC_DRAW);
    const auto at = [](std::size_t byte) { return reinterpret_cast<const void*>(byte); };
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(StillVertex), at(offsetof(StillVertex, position)));
    // The shader receives the colours as 0 to 1: a byte of 255 becomes 1, and 51 becomes 0.2.
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(StillVertex), at(offsetof(StillVertex, lit)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(StillVertex), at(offsetof(StillVertex, shaded)));
    for (GLuint place = 0; place < 3; ++place) glEnableVertexAttribArray(place);

    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(_indices.size() * sizeof(std::uint32_t)),
                 _indices.data(), GL_STATIC_DRAW);
    _vertices = std::vector<StillVertex>();  // frees the memory, which `= {}` would keep
    _indices = std::vector<std::uint32_t>();
  }

  bool IsSeen(const Camera& camera, const mat4& clip) const {
    return (layers & camera.layers) != 0 && IsInView(clip, bounds);
  }
  /// Leaves out patches outside the view, since software rendering pays for each vertex, seen or not.
  void Draw(const mat4& clip, Faces faces, bool isUsualView) const {
    const auto [first, last] = PartsOf(faces, isUsualView);
    Ranges seen;
    for (int part = first; part <= last; ++part) {
      for (const Patch& patch : _patches[part]) {
        if (IsInView(clip, patch.bounds)) seen.Add(patch);
      }
    }
    glBindVertexArray(_array);
    seen.Draw();
  }

  Bounds bounds = Bounds::Nothing(), casters = Bounds::Nothing();  // `casters` leaves out floors
  bool isTouched = false;
  const unsigned layers;
  const bool castsShadow;

 private:
  /// In the order of the index buffer, where parts that are drawn together are neighbours. `FromBehind`: faces that the
  /// game's usual camera sees only from behind, and doesn't draw.
  enum Part { SmallFromBehind, Small, Large, LargeFromBehind, Base, kParts };
  using Face = std::array<std::uint32_t, 3>;
  using FacesByPart = std::array<std::vector<Face>, kParts>;

  // Moves the model into world space. Its indices count from its own first vertex, so they are
  // raised by the number of vertices already in the cell: after 100 vertices, index 5 becomes 105.
  void Add(ModelView& view, FacesByPart& faces) {
    const Mesh& mesh = SeenFromAfar(view);
    const mat4& place = view.GetNode().WorldMatrix();
    const glm::mat3 turn(place);
    const auto first = static_cast<std::uint32_t>(_vertices.size());
    for (const Vertex& vertex : mesh.vertices) {
      const light::Shades shades = light::Shade(vertex, turn, view.tint);
      _vertices.push_back({vec3(place * vec4(vertex.position, 1)), shades.lit, shades.shaded});
      bounds.Include(_vertices.back().position);
      if (_vertices.back().position.y > kFloorHeight) casters.Include(_vertices.back().position);
    }
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
      const Face face{first + mesh.indices[i], first + mesh.indices[i + 1], first + mesh.indices[i + 2]};
      faces[PartOf(face)].push_back(face);
    }
  }

  // Gives the first and the last part to draw, both included. `Part` puts the faces from behind at
  // the outer ends of the small and large ones, so either choice is an unbroken run: small faces
  // are part 1 alone in the usual view, and parts 0 to 1 in others.
  static std::pair<Part, Part> PartsOf(Faces faces, bool isUsualView) {
    switch (faces) {
      case Faces::Small: return {isUsualView ? Small : SmallFromBehind, Small};
      case Faces::Large: return {Large, isUsualView ? Large : LargeFromBehind};
      default: return {Base, Base};
    }
  }

  Part PartOf(const Face& corners) const {
    const vec3 a = _vertices[corners[0]].position, b = _vertices[corners[1]].position,
               c = _vertices[corners[2]].position;
    const float top = std::max({a.y, b.y, c.y});
    if (top < kBaseHeight) return Base;
    const float edge = std::max({glm::distance(a, b), glm::distance(b, c), glm::distance(c, a)});
    const bool isLarge = edge > kLargeEdge || top < kFloorHeight;
    const vec3 face = glm::cross(b - a, c - a);  // the normal of the visible side
    // Above this limit, the normal is less than 71.5 degrees from the forward direction, hence
    // less than 90 degrees from a ray up to 18.5 degrees off the centre, and such a ray can't meet
    // the front. A wall facing positive z gives 0.669 and is from behind. One facing along x gives
    // 0 and is kept, since the side of the view may show it. A face without area compares 0 with 0
    // and is kept too.
    const bool isFromBehind = glm::dot(face, kUsualForward) > kWidestAngle * glm::length(face);
    return isLarge ? (isFromBehind ? LargeFromBehind : Large) : (isFromBehind ? SmallFromBehind : Small);
  }

  /// The sort key of a face. Patches are sorted column by column, since the picture is narrow; wide faces come last. In
  /// each patch, the highest of the large faces come first, so that a rug or a wall hides the floor before the floor is
  /// drawn.
  std::tuple<bool, int, int, float> RankOf(const Face& face, Part part) const {
    const Bounds box = BoundsOf(face);
    const bool isWide = std::max(box.Size().x, box.Size().z) > kWideFace;
    // Rounds down on both sides of zero: a centre at x = 5.3 and z = -0.5 lands in patch 2, -1.
    // Wide faces share one patch, because they would stretch the box of a small one and make it
    // harder to leave out.
    const vec3 patch = isWide ? vec3(0) : glm::floor(box.Center() / kPatchSize);
    // The sort is ascending, so the height is negated: a rug at 0.02 gets -0.02 and precedes a
    // floor at 0. Small faces tie at 0 and keep the order in which they were added.
    return {isWide, static_cast<int>(patch.x), static_cast<int>(patch.z), part < Large ? 0 : -box.min.y};
  }

  Bounds BoundsOf(const Face& face) const {
    Bounds box = Bounds::Nothing();
    for (const std::uint32_t corner : face) box.Include(_vertices[corner].position);
    return box;
  }

  // Sorts the faces by rank and appends them to `_indices`; a new patch starts where the rank,
  // without its height, changes. `Join` has to call this in the order of `Part`, or the runs from
  // `PartsOf` would be broken up.
  void CutInPatches(Part part, const std::vector<Face>& faces) {
    std::vector<std::pair<std::tuple<bool, int, int, float>, Face>> ranked;
    for (const Face& face : faces) ranked.emplace_back(RankOf(face, part), face);
    std::ranges::stable_sort(ranked, {}, [](const auto& each) { return each.first; });
    std::vector<Patch>& patches = _patches[part] = {};
    std::tuple<bool, int, int> last;
    for (const auto& [rank, face] : ranked) {
      const std::tuple place(std::get<0>(rank), std::get<1>(rank), std::get<2>(rank));
      // `last` starts as (false, 0, 0), which is also a real place, so the first patch needs the
      // test for an empty list.
      if (std::exchange(last, place) != place || patches.empty()) patches.push_back({.first = _indices.size()});
      patches.back().bounds.Include(BoundsOf(face));
      patches.back().count += face.size();
      _indices.insert(_indices.end(), face.begin(), face.end());
    }
  }

  std::vector<StillVertex> _vertices;  // this and `_indices` are freed once they are on the graphics card
  std::vector<std::uint32_t> _indices;
  std::array<std::vector<Patch>, kParts> _patches;
  GLuint _array = 0, _buffers[2] = {};
};

// Defaulted here, where `Cell` is a complete type, as destroying a `unique_ptr<Cell>` requires.
StillWorld::StillWorld() = default;
StillWorld::~StillWorld() = default;

bool StillWorld::Holds(const ModelView& view) const {
  if (!view.isStatic) return false;
  const auto entry = _entries.find(view.Id());
  return entry != _entries.end() && entry->second.isHeld;
}

// Stores the new state along the way, so that a change is reported once. `entry.place` and
// `entry.box` stay as they were, because `LetGo` still needs them to find the old cell.
bool StillWorld::TakeChange(Entry& entry, ModelView& view) const {
  const Node& node = view.GetNode();
  const Mesh* mesh = view.GetMesh().get();
  const unsigned placeVersion = node.PlaceVersion();
  const bool isSame = entry.mesh == mesh && entry.placeVersion == placeVersion && entry.layers == node.layers &&
                      entry.tint == view.tint;
  if (isSame) return false;
  entry.mesh = mesh;
  entry.placeVersion = placeVersion;
  entry.layers = node.layers;
  entry.tint = view.tint;
  return true;
}

// Works with the place and box from when the model was taken in. A held model that moves thus
// reports its old box through `LetGo` and later its new one through `TakeIn`, so that both spots
// can get new shadows.
void StillWorld::Touch(const Entry& entry) {
  auto& cell = _cells[entry.place];
  if (!cell) cell = std::make_unique<Cell>(entry.place);
  cell->isTouched = true;
  if (cell->castsShadow && entry.box.max.y > kFloorHeight) _changed.push_back(entry.box);
}

bool StillWorld::IsJoined() const {
  return std::ranges::none_of(_cells, [](const auto& each) { return each.second->isTouched; });
}

void StillWorld::Update(const std::vector<ModelView*>& models, bool isSeen) {
  // The first update has the number 1, so a `lastUpdate` of 0 marks an entry that was just made.
  ++_updates;
  // These pointers outlast insertions into the map, and the clean-up below erases none of their
  // entries, since they carry the number of this update.
  std::vector<Entry*> calm;
  std::size_t fresh = 0;
  for (ModelView* view : models) {
    // A skipped model keeps its old `lastUpdate`, so the clean-up below drops its entry as if the
    // model were gone, and its cell is joined without it.
    if (!view->isStatic || (isSeen && view->IsBeingBuilt())) continue;
    Entry& entry = _entries[view->Id()];
    const bool isNew = entry.lastUpdate == 0;
    entry.lastUpdate = _updates;
    entry.view = view;
    const bool hasChanged = TakeChange(entry, *view);
    if (hasChanged) {
      LetGo(entry);
      fresh += isNew;
    }
    const bool mayRest = isNew || !hasChanged;  // else a model that always moves would be joined and released for ever
    if (mayRest && !entry.isHeld && entry.mesh && view->tint.a >= 1) calm.push_back(&entry);
  }
  std::erase_if(_entries, [this](const auto& each) {
    const bool isGone = each.second.lastUpdate != _updates;
    if (isGone && each.second.isHeld) Touch(each.second);
    return isGone;
  });
  const bool takesAll = fresh >= kWholeScene || !isSeen;
  for (Entry* entry : calm) {
    // The count rises before the test: a model that last moved in update 20 has 1 in update 21,
    // and is taken in with 8 in update 28.
    if (++entry->calmFrames >= kCalmFrames || takesAll) TakeIn(*entry);
  }
  if (!IsJoined()) Rebuild(models, isSeen ? _cells.size() : kUnseenCells);
}

void StillWorld::LetGo(Entry& entry) {
  if (std::exchange(entry.isHeld, false)) Touch(entry);
  entry.calmFrames = 0;
}

void StillWorld::TakeIn(Entry& entry) {
  const Node& node = entry.view->GetNode();
  const vec3 position = node.Position();
  // Rounding down keeps the squares equal: x = 3 is in column 0 and x = -3 in column -1, while a
  // plain cast would put both in 0. The origin of the model decides, so its faces may reach beyond
  // the square.
  entry.place = {static_cast<int>(std::floor(position.x / kCellSize)),
                 static_cast<int>(std::floor(position.z / kCellSize)), entry.layers, entry.view->castsShadow};
  entry.box = entry.mesh->bounds.MovedBy(node.WorldMatrix());
  entry.isHeld = true;
  Touch(entry);
}

void StillWorld::Rebuild(const std::vector<ModelView*>& models, std::size_t mostCells) {
  ++_version;
  std::map<Cell*, std::vector<ModelView*>> parts;
  for (const auto& [place, cell] : _cells) {
    // The limit is tested first, so that cells beyond it keep their flag and wait for a later
    // update. A cell that lost its last model gets an empty list here, is joined to nothing, and
    // is erased below.
    if (parts.size() < mostCells && std::exchange(cell->isTouched, false)) parts[cell.get()];
  }
  for (ModelView* view : models) {
    if (!Holds(*view)) continue;
    const auto part = parts.find(_cells.at(_entries.at(view->Id()).place).get());
    if (part != parts.end()) part->second.push_back(view);
  }
  LongWork note("joined meshes rebuilt:", 0);
  note.Tell([&] { return std::to_string(parts.size()); });
  const std::vector<std::pair<Cell*, std::vector<ModelView*>>> work(parts.begin(), parts.end());
  // Joining works in memory alone. Sending waits until it is done, because an OpenGL context is
  // current in one thread at a time.
  DoInParallel(work.size(), [&](std::size_t i) { work[i].first->Join(work[i].second); });
  for (const auto& [cell, held] : work) cell->Send();
  // A new cell that is still waiting for its first join has no bounds either; its flag keeps it
  // from being erased.
  std::erase_if(_cells, [](const auto& each) { return !each.second->isTouched && each.second->bounds.IsNothing(); });
}

Bounds StillWorld::ShadowBounds() const {
  Bounds all = Bounds::Nothing();
  for (const auto& [place, cell] : _cells) {
    if (cell->castsShadow) all.Include(light::WithShadow(cell->casters));
  }
  return all;
}

bool StillWorld::IsSeen(const Camera& camera, const mat4& clip) const {
  return std::ranges::any_of(_cells, [&](const auto& each) { return each.second->IsSeen(camera, clip); });
}

void StillWorld::Draw(const Camera& camera, const mat4& clip, Faces faces) const {
  // Matches the assumptions in `PartOf`: the view is no wider than its limit, and the direction
  // differs by less than about 0.6 degrees. For other cameras, the faces from behind are drawn as
  // well.
  const bool isUsualView = !camera.isOrthographic && SineOfViewAngle(camera) < kWidestAngle &&
                           glm::dot(camera.GetNode().Forward(), kUsualForward) > 0.99995f;
  for (const auto& [place, cell] : _cells) {
    if (cell->IsSeen(camera, clip)) cell->Draw(clip, faces, isUsualView);
  }
}

// Goes back to the models, because the cells give up their vertices once these are sent. The box
// of the whole model is tested first, which saves moving the vertices of models whose shadows fall
// elsewhere.
std::vector<vec3> StillWorld::CastersOver(const Bounds& shadowArea) const {
  std::vector<vec3> corners, vertices;
  for (const auto& [id, entry] : _entries) {
    const bool isCaster = entry.isHeld && entry.view->castsShadow && entry.box.max.y > kFlat;
    if (!isCaster || !light::WithShadow(entry.box).Overlaps(shadowArea)) continue;
    const Mesh& mesh = SeenFromAfar(*entry.view);
    const mat4& place = entry.view->GetNode().WorldMatrix();
    vertices.clear();
    for (const Vertex& vertex : mesh.vertices) vertices.push_back(vec3(place * vec4(vertex.position, 1)));
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
      const vec3 face[] = {vertices[mesh.indices[i]], vertices[mesh.indices[i + 1]], vertices[mesh.indices[i + 2]]};
      if (ThrowsShadowTo(shadowArea, face)) corners.insert(corners.end(), face, face + 3);
    }
  }
  return corners;
}

}  // namespace engine
