#pragma once

#include <optional>
#include <vector>

#include "engine/base/Math.h"

namespace engine {
class Node;
}

namespace game {

// --- Copies with one part changed ---
engine::Color SetR(engine::Color color, float value);
engine::Color SetG(engine::Color color, float value);
engine::Color SetB(engine::Color color, float value);
engine::Color SetA(engine::Color color, float value);
engine::vec3 SetX(engine::vec3 vector, float value);
engine::vec3 SetY(engine::vec3 vector, float value);
engine::vec3 SetZ(engine::vec3 vector, float value);
engine::vec2 SetX(engine::vec2 vector, float value);
engine::vec2 SetY(engine::vec2 vector, float value);
engine::vec2 ToVector2(engine::vec3 vector);
engine::vec3 ToVector3(engine::vec2 vector);

// --- Geometry in the plane z = 0 ---
bool IsPointInsideBox(engine::vec2 point, const engine::Bounds& bounds);
/// Where the first segment meets the endless line through the second one; none for parallels.
std::optional<engine::vec2> GetVectorsIntersection(engine::vec2 startPoint1, engine::vec2 endPoint1,
                                                   engine::vec2 startPoint2, engine::vec2 endPoint2);
/// Where the segment meets the lines of the box's edges: bottom, right, top, left.
std::vector<engine::vec2> GetVectorIntersectionWithBounds(engine::vec2 startPoint, engine::vec2 endPoint,
                                                          const engine::Bounds& bounds);

// --- Places of nodes ---
/// Resets the local position, rotation and scale.
void Reset(engine::Node& node);
/// Copies the world position and rotation, and the local scale.
void Copy(engine::Node& node, const engine::Node& reference);

}  // namespace game
