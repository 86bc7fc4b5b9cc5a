/*
 * Small helpers for vectors, colors, boxes and nodes. The setters share one template that works on
 * a copy, and the box intersection is built from four calls of the segment and line intersection.
 */
#include "core/Geometry.h"

#include "engine/scene/Node.h"

namespace game {

using namespace engine;

namespace {

// `value` is taken by value, so the caller's vector or color stays as it was.
template <auto member, class T>
T With(T value, float part) {
  value.*member = part;
  return value;
}

}  // namespace

Color SetR(Color color, float value) { return With<&Color::r>(color, value); }
Color SetG(Color color, float value) { return With<&Color::g>(color, value); }
Color SetB(Color color, float value) { return With<&Color::b>(color, value); }
Color SetA(Color color, float value) { return With<&Color::a>(color, value); }
vec3 SetX(vec3 vector, float value) { return With<&vec3::x>(vector, value); }
vec3 SetY(vec3 vector, float value) { return With<&vec3::y>(vector, value); }
vec3 SetZ(vec3 vector, float value) { return With<&vec3::z>(vector, value); }
vec2 SetX(vec2 vector, float value) { return With<&vec2::x>(vector, value); }
vec2 SetY(vec2 vector, float value) { return With<&vec2::y>(vector, value); }
vec2 ToVector2(vec3 vector) { return {vector.x, vector.y}; }
vec3 ToVector3(vec2 vector) { return {vector.x, vector.y, 0}; }

bool IsPointInsideBox(vec2 point, const Bounds& bounds) { return bounds.Contains(ToVector3(point)); }

std::optional<vec2> GetVectorsIntersection(vec2 startPoint1, vec2 endPoint1, vec2 startPoint2, vec2 endPoint2) {
  const vec2 first = endPoint1 - startPoint1;
  const vec2 second = endPoint2 - startPoint2;
  const float cross = first.x * second.y - first.y * second.x;
  // Parallel directions, or a first segment or second pair of points without length, give exactly
  // 0 and would divide by it.
  if (cross == 0) return std::nullopt;
  const vec2 between = startPoint1 - startPoint2;
  // The share of the first segment at the meeting point. From (0,0) to (4,0) against (1,-1) to
  // (1,1): cross is 8, between is (-1,1), part is 2/8, and the point is (1,0).
  const float part = (between.y * second.x - between.x * second.y) / cross;
  if (part < 0 || part > 1) return std::nullopt;
  return startPoint1 + first * part;
}

// Points may lie outside the box, as edges count as endless lines: for the box (0,0) to (2,2), a
// segment from (-1,3) to (5,3) gives (2,3) and (0,3). A line through a corner can yield that
// corner twice.
std::vector<vec2> GetVectorIntersectionWithBounds(vec2 startPoint, vec2 endPoint, const Bounds& bounds) {
  const vec2 corners[] = {{bounds.min.x, bounds.min.y},
                          {bounds.max.x, bounds.min.y},
                          {bounds.max.x, bounds.max.y},
                          {bounds.min.x, bounds.max.y}};
  std::vector<vec2> found;
  for (int i = 0; i < 4; ++i) {
    if (const auto point = GetVectorsIntersection(startPoint, endPoint, corners[i], corners[(i + 1) % 4])) {
      found.push_back(*point);
    }
  }
  return found;
}

void Reset(Node& node) {
  node.SetLocalPosition(vec3(0));
  // The quaternion has its real part first, so this is no rotation.
  node.SetLocalRotation(quat(1, 0, 0, 0));
  node.SetLocalScale(1);
}

void Copy(Node& node, const Node& reference) {
  node.SetPosition(reference.Position());
  node.SetRotation(reference.Rotation());
  node.SetLocalScale(reference.LocalScale());
}

}  // namespace game
