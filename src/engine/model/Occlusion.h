#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// How open the surroundings of each point are: 1 in the open, 0 in a closed box. Looks 1.6 m far. `corners` has three
/// indices into `points` for each triangle. Points that lie `inside` other shapes take the mean of their neighbours.
/// `hasGround` adds an endless floor at y = 0, which reflects most of the light that falls on it.
std::vector<float> FindOpenness(const std::vector<vec3>& points, const std::vector<vec3>& normals,
                                const std::vector<std::uint32_t>& corners, const std::vector<bool>& inside,
                                bool hasGround);

}  // namespace engine
