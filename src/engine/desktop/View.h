#pragma once

#include "engine/base/Math.h"

namespace engine {

class Camera;
struct QuadLayer;

/// Whether any of a box can be seen; `clip` leads from its space to the screen.
bool IsInView(const mat4& clip, const Bounds& box);
/// Of the angle between the middle of the picture and its corners.
float SineOfViewAngle(const Camera& camera);
/// Whether a layer fills the whole screen with plain colour, so that nothing behind it is to be seen.
bool HidesAll(const QuadLayer& layer, const mat4& clip);

}  // namespace engine
