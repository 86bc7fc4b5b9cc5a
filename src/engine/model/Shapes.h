#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Math.h"
#include "engine/model/Detail.h"

/// The few shapes that all models are made of. Their edges are round; normals are exact, so that few triangles look
/// smooth. The number of `sides` is chosen by size when it is 0.
namespace engine {

/// Triangles, clockwise seen from the front.
struct Geometry {
  std::vector<vec3> points, normals;
  std::vector<std::uint32_t> corners;

  std::uint32_t Add(vec3 point, vec3 normal);
  /// Triangles are turned to the side that their normals point to; those without area are left out.
  void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
  void AddQuad(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d);
};

/// Around the origin. 24 points and up to 44 triangles; a soft one has rounder edges and up to 108 triangles.
Geometry MakeBox(vec3 size, float round, bool isSoft, Detail detail = Detail::Near);

/// Stands on the origin, with chamfered rims.
Geometry MakeCylinder(float bottomRadius, float topRadius, float height, float round, int sides,
                      Detail detail = Detail::Near);

/// Stands on the origin with round ends.
Geometry MakeCapsule(float bottomRadius, float topRadius, float height, int sides, Detail detail = Detail::Near);

/// Around the origin; `from` cuts off what is below this latitude in degrees.
Geometry MakeBall(vec3 radii, float from, int sides, Detail detail = Detail::Near);

/// A smooth profile of (radius, height), from below upwards on the outside, turned about the vertical. `arc` in degrees
/// from +x towards +z.
Geometry MakeLathe(const std::vector<vec2>& profile, float arc, int sides, Detail detail = Detail::Near);

/// A tube bent to a circle that lies flat; `arc` as above.
Geometry MakeRing(float radius, float thickness, float arc, int sides, Detail detail = Detail::Near);

/// Flat shapes that face up. With a `border` only the frame of this width is left.
Geometry MakePlate(vec2 size, float round, float border, int sides, Detail detail = Detail::Near);
Geometry MakePolygon(const std::vector<vec2>& outline);
/// A line of this width with round joints and ends.
Geometry MakeStroke(const std::vector<vec2>& line, float width);
/// A rectangle cut into cells that are small enough to carry soft shading.
Geometry MakeGrid(vec2 size, float cell);

}  // namespace engine
