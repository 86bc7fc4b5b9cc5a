#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// From which directions a rigid thing may be seen.
enum class Sight { Above, Anywhere };

/// Leaves out the triangles that can't be seen from any direction of `sight`, since they face away or lie behind
/// others. `corners` and the result have three indices into `points` for each triangle.
std::vector<std::uint32_t> FindSeen(const std::vector<vec3>& points, const std::vector<std::uint32_t>& corners,
                                    Sight sight);

}  // namespace engine
