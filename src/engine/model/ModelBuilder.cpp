#include "engine/model/ModelBuilder.h"

#include <fmt/core.h>

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>
#include <limits>
#include <map>
#include <numeric>
#include <stdexcept>

#include "engine/model/ColorMix.h"
#include "engine/model/Occlusion.h"
#include "engine/model/Shapes.h"
#include "engine/model/Solid.h"
#include "engine/model/Visibility.h"

namespace engine {

namespace {

mat4 PlaceOf(vec3 at, const quat& turn, vec3 scale = vec3(1)) {
  return glm::scale(glm::translate(mat4(1), at) * glm::mat4_cast(turn), scale);
}

/// A recipe and those that use it. What a colour name stands for is looked up in the `colors` of the piece that uses
/// the recipe, then in the outermost recipe, then in the recipe itself: a hat paints its band "band", and the character
/// who wears it says which colour that is.
struct Scope {
  const Recipe& recipe;
  const OrderedMap<std::string, std::string>* given = nullptr;  // colours that the outer recipe gives to this one
  const Scope* outer = nullptr;

  bool Knows(const std::string& name) const {
    return (given && given->Contains(name)) || (outer ? outer->Knows(name) : recipe.colors.Contains(name));
  }

  std::string Resolve(const std::string& name) const {
    if (const auto mix = ColorMix::Read(name)) return Resolve(mix->color) + mix->share + Resolve(mix->other);
    if (const std::string* other = given ? given->Find(name) : nullptr) return outer->Resolve(*other);
    if (outer && outer->Knows(name)) return outer->Resolve(name);
    const std::string* own = recipe.colors.Find(name);
    return own && outer ? outer->Resolve(*own) : name;  // names of the outermost recipe stay: views may recolour them
  }
};

/// What a piece hands down to the pieces inside it.
struct Pen {
  mat4 place{1};
  std::string color = "white";  // after `Scope::Resolve`
  bool glow = false;
  bool shadesOnly = false;
};

/// All shapes of a model as points and triangles, in the model's space and rest pose.
struct RawModel {
  struct Point {
    int part;
    std::uint16_t color;
    bool glow;
    float sunk = 0;  // how far `SinkCovered` has moved it inwards
  };
  /// A ball. `inwards` leads to a space in which its radius is 1.
  struct Ball {
    int part;
    std::uint32_t from, to;  // its points
    std::uint16_t color;
    bool isLarge;
    mat4 inwards;
    float cut;  // the ball has nothing below this height of that space
  };
  std::vector<vec3> points, normals;
  std::vector<Point> details;
  std::vector<std::uint32_t> corners;
  std::vector<std::pair<int, Solid>> solids;  // each with the index of its part
  std::vector<Ball> balls;
  std::vector<std::string> colorNames;
  std::vector<std::uint32_t> tiles;  // index of the first of each tile's nine points

  std::uint16_t ColorIndex(const std::string& name) {
    const auto index = std::ranges::find(colorNames, name) - colorNames.begin();
    if (index == std::ssize(colorNames)) colorNames.push_back(name);
    return static_cast<std::uint16_t>(index);
  }
};

constexpr int kUnseen = -1;  // `part` of invisible shapes that only shade others

class Builder {
 public:
  Builder(const RecipeFinder& find, RawModel& raw, Detail detail) : _find(find), _raw(raw), _detail(detail) {}

  /// Adds all parts of the scope's recipe; `number` says to which part of the model each belongs.
  template <class PartNumber>
  void AddParts(const Scope& scope, Pen pen, PartNumber number) {
    const Recipe& recipe = scope.recipe;
    const Model outline = OutlineModel(recipe);
    std::vector<mat4> places;
    for (const Model::Part& part : outline.parts) {
      places.push_back((part.parent < 0 ? pen.place : places[part.parent]) * PlaceOf(part.pivot, part.turn));
    }
    for (std::size_t i = 0; i < places.size(); ++i) {
      pen.place = glm::scale(places[i], vec3(recipe.scale));
      AddPieces(i == 0 ? recipe.pieces : recipe.parts[i - 1].pieces, scope, pen, number(static_cast<int>(i)));
    }
  }

 private:
  void AddPieces(const std::vector<Piece>& pieces, const Scope& scope, const Pen& pen, int part) {
    for (const Piece& piece : pieces) AddCopies(piece, scope, pen, part);
  }

  void AddCopies(const Piece& piece, const Scope& scope, Pen pen, int part) {
    if (!piece.color.empty()) pen.color = scope.Resolve(piece.color);
    pen.glow |= piece.glow;
    pen.shadesOnly |= piece.shadesOnly;
    const Repetition once;
    const Repetition& repeat = piece.repeat ? *piece.repeat : once;
    const mat4 outer = pen.place;
    const mat4 inner = PlaceOf(piece.at, FromEuler(piece.turn), piece.scale);
    for (int i = 0; i < repeat.count; ++i) {
      const auto steps = static_cast<float>(i);
      const mat4 copy = PlaceOf(repeat.step * steps, FromEuler(repeat.turn * steps)) * inner;
      pen.place = outer * copy;
      AddOne(piece, scope, pen, part);
      if (!piece.mirror) continue;
      pen.place = outer * glm::scale(mat4(1), vec3(-1, 1, 1)) * copy;
      AddOne(piece, scope, pen, part);
    }
  }

  void AddOne(const Piece& piece, const Scope& scope, const Pen& pen, int part) {
    const std::size_t before = _raw.points.size();
    if (!piece.pieces.empty()) {
      AddPieces(piece.pieces, scope, pen, part);
    } else if (!piece.use.empty()) {
      AddRecipe(piece, scope, pen, part);
    } else if (piece.floor) {
      AddFloor(piece, scope, pen, part);
    } else {
      AddShape(MakeShape(piece), pen, part);
    }
    if (piece.ball) RememberBall(piece, pen, static_cast<std::uint32_t>(before));
    if (piece.stretch != vec2(0)) Stretch(before, pen.place, piece.stretch);
  }

  void RememberBall(const Piece& piece, const Pen& pen, std::uint32_t from) {
    const vec3 radii = *piece.ball;
    _raw.balls.push_back({.part = _raw.details[from].part,
                          .from = from,
                          .to = static_cast<std::uint32_t>(_raw.points.size()),
                          .color = _raw.details[from].color,
                          .isLarge = std::min({radii.x, radii.y, radii.z}) > 0.15f,
                          .inwards = glm::inverse(glm::scale(pen.place, radii)),
                          .cut = std::sin(glm::radians(piece.cut))});
  }

  static float Value(const std::vector<float>& values, std::size_t index) {
    if (values.size() < 2 || values.size() > 3) throw std::runtime_error("a round shape needs two or three numbers");
    return values[index < values.size() ? index : 0];
  }

  static Geometry Raised(Geometry shape, float height) {
    for (vec3& point : shape.points) point.y += height;
    return shape;
  }

  Geometry MakeShape(const Piece& piece) const {
    const int sides = piece.sides;
    if (piece.box) {
      return Raised(MakeBox(*piece.box, piece.round.value_or(0.04f), piece.soft, _detail), piece.box->y / 2);
    }
    if (!piece.cylinder.empty()) {
      return MakeCylinder(Value(piece.cylinder, 0), Value(piece.cylinder, 2), Value(piece.cylinder, 1),
                          piece.round.value_or(0.03f), sides, _detail);
    }
    if (!piece.capsule.empty()) {
      return MakeCapsule(Value(piece.capsule, 0), Value(piece.capsule, 2), Value(piece.capsule, 1), sides, _detail);
    }
    if (piece.ball) return MakeBall(*piece.ball, piece.cut, sides, _detail);
    if (!piece.lathe.empty()) return MakeLathe(piece.lathe, piece.arc, sides, _detail);
    if (piece.ring) return MakeRing(piece.ring->x, piece.ring->y, piece.arc, sides, _detail);
    if (piece.plate) return MakePlate(*piece.plate, piece.round.value_or(0), piece.border, sides, _detail);
    if (!piece.polygon.empty()) return MakePolygon(piece.polygon);
    if (!piece.stroke.empty()) return MakeStroke(piece.stroke, piece.width);
    throw std::runtime_error("a piece needs a shape, such as \"box\" or \"cylinder\"");
  }

  void AddShape(const Geometry& shape, const Pen& pen, int part) {
    const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(pen.place)));
    const bool isMirrored = glm::determinant(glm::mat3(pen.place)) < 0;
    const auto first = static_cast<std::uint32_t>(_raw.points.size());
    if (auto solid = Solid::Of(shape, pen.place)) _raw.solids.emplace_back(pen.shadesOnly ? kUnseen : part, *solid);
    const std::uint16_t color = _raw.ColorIndex(pen.color);
    for (std::size_t i = 0; i < shape.points.size(); ++i) {
      _raw.points.emplace_back(pen.place * vec4(shape.points[i], 1));
      _raw.normals.push_back(glm::normalize(turn * shape.normals[i]));
      _raw.details.push_back({pen.shadesOnly ? kUnseen : part, color, pen.glow});
    }
    for (std::size_t i = 0; i < shape.corners.size(); i += 3) {
      const std::uint32_t* corner = &shape.corners[i];
      _raw.corners.insert(_raw.corners.end(),
                          {first + corner[0], first + corner[isMirrored ? 2 : 1], first + corner[isMirrored ? 1 : 2]});
    }
  }

  void AddFloor(const Piece& piece, const Scope& scope, Pen pen, int part) {
    const vec2 size = *piece.floor;
    const glm::ivec2 count = glm::max(glm::ivec2(glm::round(size / piece.tile)), glm::ivec2(1));
    const vec2 tile = size / vec2(count);
    const std::string colors[] = {pen.color, piece.otherColor.empty() ? pen.color : scope.Resolve(piece.otherColor)};
    const Geometry shape = MakeGrid(tile, piece.cell);
    const mat4 place = pen.place;
    for (int x = 0; x < count.x; ++x) {
      for (int z = 0; z < count.y; ++z) {
        const vec2 at = (vec2(x, z) + 0.5f) * tile - size * 0.5f;
        pen.place = glm::translate(place, {at.x, 0, at.y});
        pen.color = colors[(x + z) % 2];
        if (shape.points.size() == 9) _raw.tiles.push_back(static_cast<std::uint32_t>(_raw.points.size()));
        AddShape(shape, pen, part);
      }
    }
  }

  /// Adds all parts of another recipe in their rest pose, joined into one part of this model.
  void AddRecipe(const Piece& piece, const Scope& scope, const Pen& pen, int part) {
    if (++_depth > 20) throw std::runtime_error(fmt::format("\"{}\" uses itself", piece.use));
    AddParts(Scope{_find(piece.use), &piece.colors, &scope}, pen, [part](int) { return part; });
    --_depth;
  }

  /// Stretches the points from index `from` on along the x and z axes of `place`.
  void Stretch(std::size_t from, const mat4& place, vec2 stretch) {
    const mat4 inverse = glm::inverse(place);
    for (std::size_t i = from; i < _raw.points.size(); ++i) {
      const vec3 local(inverse * vec4(_raw.points[i], 1));
      const vec3 side = vec3(glm::greaterThan(local, vec3(1e-4f))) - vec3(glm::lessThan(local, vec3(-1e-4f)));
      _raw.points[i] = place * vec4(local + side * vec3(stretch.x, 0, stretch.y) * 0.5f, 1);
    }
  }

  const RecipeFinder& _find;
  RawModel& _raw;
  const Detail _detail;
  int _depth = 0;
};

/// Takes out the triangles that lie inside of another shape of their part. Returns which points are inside of any
/// shape, or invisible.
std::vector<bool> RemoveHidden(RawModel& raw) {
  std::vector<bool> inside(raw.points.size());
  std::vector<std::uint32_t> seen;
  for (std::size_t i = 0; i < raw.points.size(); ++i) {
    inside[i] = raw.details[i].part == kUnseen || std::ranges::any_of(raw.solids, [&](const auto& solid) {
                  return solid.second.Contains(raw.points[i]);
                });
  }
  for (std::size_t i = 0; i < raw.corners.size(); i += 3) {
    const std::uint32_t* corner = &raw.corners[i];
    const auto hides = [&](const std::pair<int, Solid>& solid) {
      return solid.first == raw.details[corner[0]].part && std::all_of(corner, corner + 3, [&](std::uint32_t each) {
               return solid.second.Contains(raw.points[each]);
             });
    };
    const bool mayHide = inside[corner[0]] && inside[corner[1]] && inside[corner[2]];
    if (!mayHide || std::ranges::none_of(raw.solids, hides)) seen.insert(seen.end(), corner, corner + 3);
  }
  raw.corners = std::move(seen);
  return inside;
}

/// Moves the covered points of balls inwards. Balls with few sides don't fit into each other as closely as round ones:
/// skin would show through the hair that covers it.
void SinkCovered(RawModel& raw) {
  constexpr float kDepth = 0.03f;
  for (const RawModel::Ball& ball : raw.balls) {
    for (std::uint32_t i = ball.from; i < ball.to; ++i) {
      const auto covers = [&](const RawModel::Ball& other) {
        if (!other.isLarge || other.part != ball.part || other.color == ball.color) return false;
        const vec3 local(other.inwards * vec4(raw.points[i], 1));
        return local.y > other.cut && glm::length(local) < 0.995f;
      };
      if (std::ranges::any_of(raw.balls, covers)) raw.details[i].sunk = kDepth;
    }
  }
  for (std::size_t i = 0; i < raw.points.size(); ++i) raw.points[i] -= raw.normals[i] * raw.details[i].sunk;
}

/// Removes triangles that nobody sees from afar. Parts that move by themselves may turn over, so they are looked at
/// from all sides.
void RemoveUnseen(RawModel& raw) {
  std::map<int, std::vector<std::uint32_t>> parts;
  for (std::size_t i = 0; i < raw.corners.size(); i += 3) {
    const int part = raw.details[raw.corners[i]].part;
    if (part != kUnseen) parts[part].insert(parts[part].end(), &raw.corners[i], &raw.corners[i] + 3);
  }
  raw.corners.clear();
  for (const auto& [part, corners] : parts) {
    const auto seen = FindSeen(raw.points, corners, part == 0 ? Sight::Above : Sight::Anywhere);
    raw.corners.insert(raw.corners.end(), seen.begin(), seen.end());
  }
}

/// Most floor tiles are cut in four to carry soft shading. Where the shading changes evenly, they are made whole again.
void JoinTiles(RawModel& raw, const std::vector<float>& openness) {
  constexpr int kCenter = 4;
  constexpr float kEven = 0.02f;
  struct Middle {
    int point, from, to;
  };
  constexpr Middle middles[] = {{1, 0, 2}, {5, 2, 8}, {7, 8, 6}, {3, 6, 0}};
  std::vector<int> uses(raw.points.size());
  for (const std::uint32_t corner : raw.corners) ++uses[corner];
  std::vector<std::uint32_t> joined(raw.points.size());
  std::iota(joined.begin(), joined.end(), 0);
  for (const std::uint32_t first : raw.tiles) {
    const auto isEven = [&](const Middle& middle) {
      const float* tile = &openness[first];
      return std::abs(tile[middle.point] - (tile[middle.from] + tile[middle.to]) * 0.5f) < kEven;
    };
    constexpr int kCornersOfWholeTile = 24;
    if (std::accumulate(&uses[first], &uses[first] + 9, 0) < kCornersOfWholeTile) continue;
    for (const Middle& middle : middles) {
      if (isEven(middle)) joined[first + middle.point] = first + middle.from;
    }
    const bool isPlain = std::ranges::all_of(middles, isEven) && isEven({kCenter, 0, 8}) && isEven({kCenter, 2, 6});
    if (isPlain) joined[first + kCenter] = first;
  }
  std::vector<std::uint32_t> left;
  for (std::size_t i = 0; i < raw.corners.size(); i += 3) {
    const std::uint32_t a = joined[raw.corners[i]], b = joined[raw.corners[i + 1]], c = joined[raw.corners[i + 2]];
    if (a != b && b != c && c != a) left.insert(left.end(), {a, b, c});
  }
  raw.corners = std::move(left);
}

std::int8_t ToByte(float value) { return static_cast<std::int8_t>(std::lround(value * 127)); }

RawModel BuildRawModel(const Recipe& recipe, const RecipeFinder& find, Detail detail) {
  RawModel raw;
  Builder(find, raw, detail).AddParts(Scope{recipe}, Pen{}, [](int part) { return part; });
  return raw;
}

/// Takes the openness of each point from another build of the same model: from points nearby that face the same way.
std::vector<float> TakeOpenness(const RawModel& raw, const RawModel& from, const std::vector<float>& openness) {
  std::vector<float> taken(raw.points.size(), 0.5f);
  std::vector<bool> isUsed(raw.points.size());
  for (const std::uint32_t corner : raw.corners) isUsed[corner] = true;
  for (std::size_t i = 0; i < raw.points.size(); ++i) {
    const vec3 surface = raw.points[i] + raw.normals[i] * raw.details[i].sunk;
    float sum = 0, weights = 0;
    for (std::size_t j = 0; isUsed[i] && j < from.points.size(); ++j) {
      if (raw.details[i].part != from.details[j].part || raw.details[i].color != from.details[j].color) continue;
      const vec3 way = surface - from.points[j];
      const float distance = glm::dot(way, way) + (1 - glm::dot(raw.normals[i], from.normals[j])) * 0.05f;
      const float weight = 1 / (distance * distance + 1e-9f);
      sum += weight * openness[j];
      weights += weight;
    }
    if (weights > 0) taken[i] = sum / weights;
  }
  return taken;
}

std::vector<ModelForm::Part> MakeParts(const RawModel& raw, const std::vector<float>& openness, const Model& model) {
  std::vector<mat4> toPart;
  for (const Model::Part& part : model.parts) {
    const mat4 back = glm::inverse(PlaceOf(part.pivot, part.turn));
    toPart.push_back(part.parent < 0 ? back : back * toPart[part.parent]);
  }
  std::vector<ModelForm::Part> parts(model.parts.size());
  constexpr auto kNowhere = std::numeric_limits<std::uint32_t>::max();
  std::vector<std::uint32_t> places(raw.points.size(), kNowhere);  // index of each point in the mesh of its part
  for (const std::uint32_t corner : raw.corners) {
    const RawModel::Point& detail = raw.details[corner];
    if (detail.part == kUnseen) continue;
    ModelForm::Part& part = parts[detail.part];
    Mesh& mesh = part.mesh;
    if (places[corner] == kNowhere) {
      places[corner] = static_cast<std::uint32_t>(mesh.vertices.size());
      const mat4& place = toPart[detail.part];
      const vec3 position(place * vec4(raw.points[corner], 1));
      const vec3 normal = glm::mat3(place) * raw.normals[corner];
      if (mesh.vertices.empty()) mesh.bounds = {position, position};
      mesh.bounds.Include(position);
      mesh.vertices.push_back({position,
                               {ToByte(normal.x), ToByte(normal.y), ToByte(normal.z), ToByte(detail.glow)},
                               {255, 255, 255, static_cast<std::uint8_t>(std::lround(openness[corner] * 255))}});
      part.colors.push_back(detail.color);
    }
    mesh.indices.push_back(places[corner]);
  }
  for (ModelForm::Part& part : parts) {  // kept for as long as the game runs: no spare capacity
    part.mesh.vertices.shrink_to_fit();
    part.mesh.indices.shrink_to_fit();
    part.colors.shrink_to_fit();
  }
  return parts;
}

}  // namespace

Model OutlineModel(const Recipe& recipe) {
  Model model;
  model.parts.push_back({});
  for (const RecipePart& part : recipe.parts) {
    const auto parent =
        part.parent.empty() ? model.parts.begin() : std::ranges::find(model.parts, part.parent, &Model::Part::name);
    const auto index = static_cast<int>(parent - model.parts.begin());
    model.parts.push_back(
        {part.name, index, *part.pivot * recipe.scale, FromEuler(part.turn.value_or(vec3(0))), !part.pieces.empty()});
  }
  return model;
}

ModelForm BuildModel(const Recipe& recipe, const RecipeFinder& find) {
  ModelForm form;
  form.model = OutlineModel(recipe);
  RawModel near = BuildRawModel(recipe, find, Detail::Near), far = BuildRawModel(recipe, find, Detail::Far);
  const std::vector<bool> inside = RemoveHidden(near);
  const std::vector<float> openness = FindOpenness(near.points, near.normals, near.corners, inside, recipe.onGround);
  SinkCovered(far);
  RemoveHidden(far);
  RemoveUnseen(far);
  const std::vector<float> farOpenness = TakeOpenness(far, near, openness);
  JoinTiles(near, openness);
  JoinTiles(far, farOpenness);
  form.parts = MakeParts(near, openness, form.model);
  form.farParts = MakeParts(far, farOpenness, form.model);
  form.colorNames = std::move(near.colorNames);
  return form;
}

}  // namespace engine
