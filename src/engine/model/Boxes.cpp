/*
 * Builds boxes centred on the origin, in three grades of rounding. `MakeBox` first limits the
 * radius, then picks the builder by detail, radius and softness. Two of the builders take the half
 * size less the radius and push points out along their normals; the rimmed one takes the full half
 * size.
 */
#include <algorithm>
#include <array>

#include "engine/model/Shapes.h"

namespace engine {

namespace {

/// 24 points: each corner has three, with the normals of its flat sides. Sides stay flat, edges look round.
Geometry MakeChamferedBox(vec3 inner, float round) {
  Geometry shape;
  std::uint32_t points[2][2][2][3];
  for (int x = 0; x < 2; ++x) {
    for (int y = 0; y < 2; ++y) {
      for (int z = 0; z < 2; ++z) {
        const vec3 sign{x * 2 - 1, y * 2 - 1, z * 2 - 1};
        for (int axis = 0; axis < 3; ++axis) {
          vec3 normal{0};
          normal[axis] = sign[axis];
          // Pushed out along one axis only, so the box keeps its full size. With `inner` 0.4 and
          // `round` 0.1, one corner gives (0.5, 0.4, 0.4), (0.4, 0.5, 0.4) and (0.4, 0.4, 0.5),
          // and the triangle below closes the gap between them.
          points[x][y][z][axis] = shape.Add(sign * inner + normal * round, normal);
        }
        shape.AddTriangle(points[x][y][z][0], points[x][y][z][1], points[x][y][z][2]);
      }
    }
  }
  const auto at = [&](std::array<int, 3> corner, int axis) { return points[corner[0]][corner[1]][corner[2]][axis]; };
  for (int axis = 0; axis < 3; ++axis) {
    const int u = (axis + 1) % 3, v = (axis + 2) % 3;
    const auto corner = [&](int a, int b, int c) {
      std::array<int, 3> made{};
      made[axis] = a, made[u] = b, made[v] = c;
      return made;
    };
    for (int a = 0; a < 2; ++a) {
      shape.AddQuad(at(corner(a, 0, 0), axis), at(corner(a, 1, 0), axis), at(corner(a, 1, 1), axis),
                    at(corner(a, 0, 1), axis));
      for (int b = 0; b < 2; ++b) {  // the edges along this axis
        // Joins the two sides that meet here. Each long border keeps the normal of its own side,
        // so the shading runs smoothly across the edge.
        shape.AddQuad(at(corner(0, a, b), u), at(corner(1, a, b), u), at(corner(1, a, b), v), at(corner(0, a, b), v));
      }
    }
  }
  return shape;
}

/// Only its upper rim is chamfered, where the light catches it.
Geometry MakeRimmedBox(vec3 half, float round) {
  Geometry shape;
  const auto addFace = [&](vec3 normal, vec3 u, vec3 v, vec3 middle) {
    const auto first = shape.Add(middle - u - v, normal);
    shape.Add(middle + u - v, normal);
    shape.Add(middle + u + v, normal);
    shape.Add(middle - u + v, normal);
    shape.AddQuad(first, first + 1, first + 2, first + 3);
    return first;
  };
  // The walls reach from -half.y up to half.y - round, hence half of `round` off their height and
  // a middle that lies as much lower.
  const vec3 x{half.x, 0, 0}, y{0, half.y - round / 2, 0}, z{0, 0, half.z}, low{0, -round / 2, 0};
  const vec3 topX{half.x - round, 0, 0}, topZ{0, 0, half.z - round};
  addFace({0, -1, 0}, x, z, {0, -half.y, 0});
  const auto top = addFace(kUp, topX, topZ, {0, half.y, 0});
  const auto front = addFace({0, 0, -1}, x, y, low - z), right = addFace(kRight, z, y, low + x);
  const auto back = addFace({0, 0, 1}, x, y, low + z), left = addFace({-1, 0, 0}, z, y, low - x);
  // Points 2 and 3 of a wall are its upper ones, as its `v` is `y`. These four slopes share points
  // with the walls and the top, and have no area when `round` is 0.
  shape.AddQuad(front + 3, front + 2, top + 1, top);
  shape.AddQuad(right + 3, right + 2, top + 2, top + 1);
  shape.AddQuad(back + 3, back + 2, top + 2, top + 3);
  shape.AddQuad(left + 3, left + 2, top + 3, top);
  return shape;
}

/// Each of the six sides includes its half of the rounded edges: 16 points, 9 quads.
Geometry MakeSoftBox(vec3 inner, float round) {
  Geometry shape;
  constexpr float slopes[] = {-1, 0, 0, 1};
  constexpr float signs[] = {-1, -1, 1, 1};
  for (int axis = 0; axis < 3; ++axis) {
    const int u = (axis + 1) % 3, v = (axis + 2) % 3;
    for (const float side : {-1.0f, 1.0f}) {
      std::uint32_t points[4][4];
      for (int i = 0; i < 4; ++i) {
        for (int j = 0; j < 4; ++j) {
          vec3 normal, corner;
          normal[axis] = side, normal[u] = slopes[i], normal[v] = slopes[j];
          corner[axis] = side, corner[u] = signs[i], corner[v] = signs[j];
          // At the rim the normal leans halfway to the next side, at a corner equally to all
          // three. The neighbouring side works out the same point and normal there, so no crack or
          // crease shows.
          normal = glm::normalize(normal);
          points[i][j] = shape.Add(corner * inner + normal * round, normal);
        }
      }
      for (int i = 0; i < 3; ++i) {
        for (int j = 0; j < 3; ++j) {
          shape.AddQuad(points[i][j], points[i + 1][j], points[i + 1][j + 1], points[i][j + 1]);
        }
      }
    }
  }
  return shape;
}

}  // namespace

Geometry MakeBox(vec3 size, float round, bool isSoft, Detail detail) {
  constexpr float kFourPixels = 0.075f;
  const vec3 half = size * 0.5f;
  // Stays just below half the thinnest side, or `half - round` would turn negative and the box
  // inside out. A box 0.1 thick gets at most 0.04995, which from afar makes it a rimmed one.
  round = std::min(RoundFor(round, detail), std::min({half.x, half.y, half.z}) * 0.999f);
  if (detail == Detail::Far && round < kFourPixels) return MakeRimmedBox(half, round);
  return isSoft && detail == Detail::Near ? MakeSoftBox(half - round, round) : MakeChamferedBox(half - round, round);
}

}  // namespace engine
