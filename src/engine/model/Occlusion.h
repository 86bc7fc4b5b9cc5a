#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// How open the surroundings of each point are: 1 in the open, 0 in a closed box. Looks 1.6 m far. `corners` names the
/// triangles among the points; `hasGround` adds an endless floor at y = 0.
std::vector<float> FindOpenness(const std::vector<vec3>& points, const std::vector<vec3>& normals,
                                const std::vector<std::uint32_t>& corners, bool hasGround);

}  // namespace engine
