/*
 * Builds triangle meshes for basic shapes as indexed points with normals. Round shapes start as a
 * profile of radius and height, which `Turn` revolves row by row through `AddRow`; rings, plates,
 * strokes and grids lay out their points themselves. Both paths end in `Geometry::Add` and then
 * `AddTriangle`, which drops or turns a triangle by the points and normals that its indices name,
 * so these must be added first. The builders rely on it: they let corners coincide and needn't
 * care about their order.
 */
#include "engine/model/Shapes.h"

#include <algorithm>
#include <numbers>

namespace engine {

namespace {

constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kThinnest = 0.03f;  // a ball's least radius for `Far`: flatter ones would vanish in the surface below

struct ProfilePoint {
  float radius, height;
  vec2 normal;  // outwards, upwards
};

/// A point on the axis is shared by all sides.
std::vector<std::uint32_t> AddRow(Geometry& shape, const ProfilePoint& point, float arc, int sides) {
  const bool isClosed = arc >= 360;
  const int count = isClosed ? sides : sides + 1;
  if (point.radius < 1e-5f) {
    const vec3 normal{0, point.normal.y < 0 ? -1 : 1, 0};
    // The one index is repeated so that the row is as long as the others and `Turn` can join them
    // side by side. Triangles that get two equal corners from this are dropped by `AddTriangle`.
    return std::vector<std::uint32_t>(count, shape.Add({0, point.height, 0}, normal));
  }
  std::vector<std::uint32_t> row;
  for (int side = 0; side < count; ++side) {
    // Closed rows are shifted by half a side, so that a face instead of a corner looks along +x: 4
    // sides have corners at 45, 135, 225 and 315 degrees. An open arc must begin and end exactly
    // at its limits and isn't shifted.
    const float angle =
        glm::radians(arc) * (static_cast<float>(side) + (isClosed ? 0.5f : 0)) / static_cast<float>(sides);
    const float x = std::cos(angle), z = std::sin(angle);
    row.push_back(shape.Add({x * point.radius, point.height, z * point.radius},
                            {x * point.normal.x, point.normal.y, z * point.normal.x}));
  }
  return row;
}

// Joins each row to the one before it. Two profile points at the same place with different normals
// make a sharp edge, as the quads between them have no area and are left out.
Geometry Turn(const std::vector<ProfilePoint>& profile, int sides, Detail detail, float arc = 360) {
  Geometry shape;
  // `sides` covers only the arc, so it is scaled to a full turn: 6 sides over 90 degrees are as
  // fine as 24 around.
  const float wider = WidthFor(static_cast<float>(sides) * 360 / arc, detail);
  std::vector<std::uint32_t> last;
  for (ProfilePoint point : profile) {
    point.radius *= wider;
    auto row = AddRow(shape, point, arc, sides);
    for (int side = 0; side < sides && !last.empty(); ++side) {
      const std::size_t next = (side + 1) % row.size();
      shape.AddQuad(last[side], last[next], row[next], row[side]);
    }
    last = std::move(row);
  }
  return shape;
}

/// An arc of a circle; 0 degrees lead outwards, 90 upwards.
void AddArc(std::vector<ProfilePoint>& profile, vec2 center, float radius, float fromDegrees, float toDegrees,
            int steps) {
  for (int i = 0; i <= steps; ++i) {
    const float angle =
        glm::radians(fromDegrees + (toDegrees - fromDegrees) * static_cast<float>(i) / static_cast<float>(steps));
    const vec2 out{std::cos(angle), std::sin(angle)};
    profile.push_back({std::max(0.0f, center.x + radius * out.x), center.y + radius * out.y, out});
  }
}

struct BallCut {
  int sides;
  float steps;          // faces from the bottom to the top
  bool isFlat = false;  // a flattened ball, turned so that corners lie where it is widest
};

BallCut CutFine(vec3 radii, int wished) {
  const int sides = SidesFor(std::max({radii.x, radii.y, radii.z}), wished, Detail::Near);
  return {sides, static_cast<float>(sides) * 0.6f};
}

/// For distant views: a long ball gets as many sides around as its girth needs, a flat one keeps its outline.
BallCut CutRough(vec3 radii, int wished) {
  const auto sidesFor = [&](float radius) { return SidesFor(radius, wished, Detail::Far); };
  const float wide = std::max(radii.x, radii.z), narrow = std::min(radii.x, radii.z);
  const int around = sidesFor(std::sqrt(wide * narrow));
  if (narrow > wide * 0.5f) {
    return {around, static_cast<float>(sidesFor(std::max(radii.y, std::sqrt(wide * radii.y)))) * 0.5f};
  }
  // Dividing by 4 before doubling makes the number even, 10 becoming 4, so that a whole ball has a
  // row of points at its equator, where it is widest.
  const int least = radii.y > narrow * 1.3f ? 4 : 2, outline = sidesFor(std::sqrt(wide * radii.y));
  return {around > 5 ? std::max(8, around) : 4, static_cast<float>(std::max(least, outline / 4 * 2)), true};
}

// Goes round four quarter circles with `steps` + 1 points each; the straight edges arise between
// them. `round` places the centres and `radius` draws the arcs, so that a caller can change the
// curve without moving the centres.
std::vector<vec2> RoundedOutline(vec2 half, float round, float radius, int steps) {
  std::vector<vec2> outline;
  constexpr vec2 corners[] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}};
  for (int corner = 0; corner < 4; ++corner) {
    for (int i = 0; i <= steps; ++i) {
      const float angle =
          glm::radians(90.0f * (static_cast<float>(corner) + static_cast<float>(i) / static_cast<float>(steps)));
      outline.push_back(corners[corner] * (half - round) + radius * vec2(std::cos(angle), std::sin(angle)));
    }
  }
  return outline;
}

std::vector<std::uint32_t> AddFlat(Geometry& shape, const std::vector<vec2>& points) {
  std::vector<std::uint32_t> added;
  for (const vec2 point : points) added.push_back(shape.Add({point.x, 0, point.y}, kUp));
  return added;
}

float Cross(vec2 a, vec2 b) { return a.x * b.y - a.y * b.x; }

// Needs a, b and c in the order that makes `Cross` positive. Points on an edge count as outside,
// and so do the three corners themselves, which `MakePolygon` relies on when it tests all
// remaining points.
bool IsInTriangle(vec2 point, vec2 a, vec2 b, vec2 c) {
  return Cross(b - a, point - a) > 0 && Cross(c - b, point - b) > 0 && Cross(a - c, point - c) > 0;
}

}  // namespace

std::uint32_t Geometry::Add(vec3 point, vec3 normal) {
  points.push_back(point);
  normals.push_back(glm::normalize(normal));
  return static_cast<std::uint32_t>(points.size() - 1);
}

void Geometry::AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
  // With two equal corners the computed area isn't quite 0 on processors that fuse multiply and add, such as ARM.
  if (points[a] == points[b] || points[b] == points[c] || points[c] == points[a]) return;
  const vec3 face = glm::cross(points[b] - points[a], points[c] - points[a]);
  if (glm::length(face) < 1e-9f) return;
  // The normals decide which side is the front; swapping two corners turns the triangle over.
  if (glm::dot(face, normals[a] + normals[b] + normals[c]) < 0) std::swap(b, c);
  corners.insert(corners.end(), {a, b, c});
}

void Geometry::AddQuad(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  AddTriangle(a, b, c);
  AddTriangle(a, c, d);
}

Geometry MakeCylinder(float bottomRadius, float topRadius, float height, float round, int sides, Detail detail) {
  // Less than half the height, so that the chamfers at both rims can't meet, and no more than a
  // radius, so that the caps don't turn inside out.
  round = std::min({RoundFor(round, detail), height * 0.49f, bottomRadius, topRadius});
  const float below = detail == Detail::Near ? round : 0;
  // Perpendicular to the slope: a height of 1 and radii from 0.5 to 0.25 give (1, 0.25) before
  // scaling, so a narrowing side looks slightly upwards.
  const vec2 side = glm::normalize(vec2(height, bottomRadius - topRadius));
  const vec2 down{0, -1}, up{0, 1};
  return Turn({{0, 0, down},
               {bottomRadius - below, 0, down},
               {bottomRadius, below, side},
               {topRadius, height - round, side},
               {topRadius - round, height, up},
               {0, height, up}},
              SidesFor(std::max(bottomRadius, topRadius), sides, detail), detail);
}

Geometry MakeCapsule(float bottomRadius, float topRadius, float height, int sides, Detail detail) {
  std::vector<ProfilePoint> profile;
  if (detail == Detail::Near) {
    AddArc(profile, {0, bottomRadius}, bottomRadius, -90, 0, 2);
    AddArc(profile, {0, height - topRadius}, topRadius, 0, 90, 2);
  } else {
    // Each end becomes a single cone. Its rim lies at 0.45 of the radius, because a cone as long
    // as the full radius would cut deep into the round end.
    constexpr float kBlunt = 0.45f;
    profile = {{0, 0, {0, -1}},
               {bottomRadius, bottomRadius * kBlunt, {0.9f, -0.4f}},
               {topRadius, height - topRadius * kBlunt, {0.9f, 0.4f}},
               {0, height, {0, 1}}};
  }
  return Turn(profile, SidesFor(std::max(bottomRadius, topRadius), sides, detail), detail);
}

Geometry MakeBall(vec3 radii, float from, int sides, Detail detail) {
  const bool isFar = detail == Detail::Far;
  // The least radius is itself limited by the ball's size: (0.2, 0.005, 0.2) gets a height of
  // 0.03, but (0.01, 0.005, 0.01) only 0.01, so that a tiny ball doesn't swell.
  if (isFar) radii = glm::max(radii, vec3(std::min(kThinnest, std::max(radii.x, radii.y))));
  const BallCut cut = isFar ? CutRough(radii, sides) : CutFine(radii, sides);
  std::vector<ProfilePoint> profile;
  if (from > -90) profile.push_back({0, std::sin(glm::radians(from)), {0, -1}});
  // The steps shrink with the part that is left: 12 for a whole ball are 6 from the equator
  // upwards. With fewer than 2 the dome would be a mere cone.
  AddArc(profile, {0, 0}, 1, from, 90, std::max(2, static_cast<int>(std::lround((90 - from) / 180 * cut.steps))));
  Geometry ball = Turn(profile, cut.sides, cut.isFlat ? Detail::Near : detail);
  // Takes back the half side by which `AddRow` shifts closed rows, so that a corner lies on +x:
  // with 4 sides, 45 degrees become 0.
  const quat turn = glm::angleAxis(cut.isFlat ? kPi / static_cast<float>(cut.sides) : 0, kUp);
  for (vec3& point : ball.points) point = turn * point * radii;
  // Normals are divided where points are multiplied, or they would no longer be perpendicular to
  // the stretched surface: with radii (2, 1, 1) the direction (0.71, 0.71, 0) becomes (0.45, 0.89,
  // 0). Needs radii other than 0.
  for (vec3& normal : ball.normals) normal = glm::normalize(turn * normal / radii);
  return ball;
}

Geometry MakeLathe(const std::vector<vec2>& profile, float arc, int sides, Detail detail) {
  std::vector<ProfilePoint> points;
  float widest = 0;
  for (std::size_t i = 0; i < profile.size(); ++i) {
    vec2 normal{0};
    for (const std::size_t end : {i, i + 1}) {
      if (end == 0 || end == profile.size()) continue;
      const vec2 way = profile[end] - profile[end - 1];
      // Each piece counts the same whatever its length: between a wall going up and a lid going
      // inwards the sum is (1, 0) + (0, 1), 45 degrees upwards. A repeated point has no direction
      // and adds nothing.
      if (glm::length(way) > 0) normal += glm::normalize(vec2(way.y, -way.x));
    }
    points.push_back({profile[i].x, profile[i].y, normal});
    widest = std::max(widest, profile[i].x);
  }
  return Turn(points, SidesFor(widest, sides, detail), Detail::Near, arc);
}

Geometry MakeRing(float radius, float thickness, float arc, int sides, Detail detail) {
  sides = sides > 0 ? sides : std::max(3, static_cast<int>(SidesFor(radius, 0, detail) * arc / 360 * 1.2f));
  const int around = detail == Detail::Far ? (thickness < 0.06f ? 4 : 5) : thickness < 0.04f ? 5 : 6;
  const bool isClosed = arc >= 360;
  radius *= WidthFor(static_cast<float>(sides) * 360 / arc, detail);
  Geometry shape;
  for (int i = 0; i < sides + (isClosed ? 0 : 1); ++i) {
    const float angle = glm::radians(arc * static_cast<float>(i) / static_cast<float>(sides));
    for (int j = 0; j < around; ++j) {
      const float turn = 2 * kPi * static_cast<float>(j) / static_cast<float>(around);
      const vec3 out{std::cos(turn) * std::cos(angle), std::sin(turn), std::cos(turn) * std::sin(angle)};
      shape.Add(vec3(std::cos(angle), 0, std::sin(angle)) * radius + out * thickness, out);
    }
  }
  const int rows = isClosed ? sides : sides + 1;
  for (int i = 0; i < sides; ++i) {
    for (int j = 0; j < around; ++j) {
      // Points were added row after row, so an index is row * `around` + j. With 5 around, i = 2
      // and j = 4 join 14, 19, 15 and 10. Only in a closed ring does the last row lead back to the
      // first.
      const int a = i * around, b = (i + 1) % rows * around, next = (j + 1) % around;
      shape.AddQuad(a + j, b + j, b + next, a + next);
    }
  }
  return shape;
}

Geometry MakePlate(vec2 size, float round, float border, int sides, Detail detail) {
  const vec2 half = size * 0.5f;
  round = std::min({round, half.x, half.y});
  int steps = round < 0.005f ? 1 : sides > 0 ? sides : std::clamp(static_cast<int>(2 + round * 10), 2, 8);
  if (detail == Detail::Far) steps = std::min(steps, static_cast<int>(1 + 4 * std::sqrt(round)));
  Geometry shape;
  const float wider = WidthFor(4 * steps, detail);
  const auto outer = AddFlat(shape, RoundedOutline(half, round, round * wider, steps));
  const auto count = static_cast<std::uint32_t>(outer.size());
  if (border <= 0) {
    for (std::uint32_t i = 2; i < count; ++i) shape.AddTriangle(outer[0], outer[i - 1], outer[i]);
    return shape;
  }
  // The inner arcs stay `border` away from the outer edge: a rounding of 0.1 and a border of 0.04
  // leave a radius of 0.06 around the same centres. A border wider than the rounding gives sharp
  // inner corners of radius 0.
  const float innerRound = std::max(round, border);
  const auto inner = AddFlat(shape, RoundedOutline(half, innerRound, (innerRound - border) * wider, steps));
  for (std::uint32_t i = 0; i < count; ++i) {
    const std::uint32_t next = (i + 1) % count;
    shape.AddQuad(outer[i], outer[next], inner[next], inner[i]);
  }
  return shape;
}

Geometry MakePolygon(const std::vector<vec2>& outline) {
  std::vector<vec2> points = outline;
  float area = 0;
  for (std::size_t i = 0; i < points.size(); ++i) area += Cross(points[i], points[(i + 1) % points.size()]);
  if (area < 0) std::ranges::reverse(points);

  Geometry shape;
  std::vector<std::uint32_t> rest = AddFlat(shape, points);
  while (rest.size() > 2) {  // ear clipping: cuts off one corner after another
    const std::size_t count = rest.size();
    std::size_t ear = 0;
    for (; ear < count; ++ear) {
      const std::uint32_t a = rest[(ear + count - 1) % count], b = rest[ear], c = rest[(ear + 1) % count];
      const bool isOutward = Cross(points[b] - points[a], points[c] - points[b]) > 0;
      // A corner may go if it bulges outwards and no remaining point lies in its triangle, which
      // could otherwise cover space outside the outline.
      if (isOutward && std::ranges::none_of(rest, [&](std::uint32_t other) {
            return IsInTriangle(points[other], points[a], points[b], points[c]);
          })) {
        break;
      }
    }
    ear %= count;  // an invalid outline may have no ear left: then cut off the first corner
    shape.AddTriangle(rest[(ear + count - 1) % count], rest[ear], rest[(ear + 1) % count]);
    rest.erase(rest.begin() + static_cast<std::ptrdiff_t>(ear));
  }
  return shape;
}

// Lays a disc of 10 sides on each point and a rectangle between neighbours. They overlap in one
// plane instead of being joined, so sharp bends need no special case.
Geometry MakeStroke(const std::vector<vec2>& line, float width) {
  constexpr int kSides = 10;
  Geometry shape;
  for (std::size_t i = 0; i < line.size(); ++i) {
    std::vector<vec2> joint;
    for (int side = 0; side < kSides; ++side) {
      const float angle = 2 * kPi * static_cast<float>(side) / kSides;
      joint.push_back(line[i] + width * 0.5f * vec2(std::cos(angle), std::sin(angle)));
    }
    const auto round = AddFlat(shape, joint);
    for (int side = 2; side < kSides; ++side) shape.AddTriangle(round[0], round[side - 1], round[side]);
    // A repeated point has no direction to normalize.
    if (i == 0 || line[i] == line[i - 1]) continue;
    const vec2 way = glm::normalize(line[i] - line[i - 1]) * width * 0.5f;
    const vec2 aside{-way.y, way.x};
    const auto quad = AddFlat(shape, {line[i - 1] + aside, line[i] + aside, line[i] - aside, line[i - 1] - aside});
    shape.AddQuad(quad[0], quad[1], quad[2], quad[3]);
  }
  return shape;
}

Geometry MakeGrid(vec2 size, float cell) {
  // `cell` is only a wish: the size is divided evenly, so 1 with cells of 0.3 gets 3 of 0.33.
  const int across = std::max(1, static_cast<int>(std::lround(size.x / cell)));
  const int along = std::max(1, static_cast<int>(std::lround(size.y / cell)));
  Geometry shape;
  for (int j = 0; j <= along; ++j) {
    for (int i = 0; i <= across; ++i) {
      const vec2 part{static_cast<float>(i) / static_cast<float>(across),
                      static_cast<float>(j) / static_cast<float>(along)};
      shape.Add({(part.x - 0.5f) * size.x, 0, (part.y - 0.5f) * size.y}, kUp);
    }
  }
  for (int j = 0; j < along; ++j) {
    for (int i = 0; i < across; ++i) {
      const int corner = j * (across + 1) + i;
      shape.AddQuad(corner, corner + 1, corner + across + 2, corner + across + 1);
    }
  }
  return shape;
}

}  // namespace engine
