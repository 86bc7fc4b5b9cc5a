#pragma once

#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Camera;
struct QuadLayer;

/// Whether any of a box can be seen; `clip` leads from its space to the screen.
bool IsInView(const mat4& clip, const Bounds& box);
/// The sine of the angle between the middle of the picture and its corners.
float SineOfViewAngle(const Camera& camera);
/// Whether a part of the interface fills all that a camera shows with plain colour, as a loading screen does.
bool IsCovered(const Camera& camera, const std::vector<const QuadLayer*>& canvases);

}  // namespace engine
