#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// From where a rigid thing may be looked at.
enum class Sight { Above, Anywhere };

/// The triangles that somebody may see: not those that turn away from him or lie behind others. `corners` names them
/// among the points.
std::vector<std::uint32_t> FindSeen(const std::vector<vec3>& points, const std::vector<std::uint32_t>& corners,
                                    Sight sight);

}  // namespace engine
