#pragma once

#include <array>
#include <cstdint>

#include "engine/base/Math.h"
#include "engine/model/Mesh.h"

/// The one light of the game. What moves is lit by the graphics card, what stands still by the processor, once: both
/// must do the same.
namespace engine::light {

/// How far a shadow reaches over the ground for each metre of height: the sun stands at the lower left, 56 degrees
/// high.
inline constexpr vec2 kShadowReach{0.44f / 0.83f, 0.34f / 0.83f};
/// One metre up, on the way to the sun.
inline constexpr vec3 kUpToSun{-kShadowReach.x, 1, -kShadowReach.y};

/// The box around something and the shadow that it throws to the ground.
Bounds WithShadow(const Bounds& box);

/// A colour in the sun and out of it, sRGB.
struct Shades {
  std::array<std::uint8_t, 4> lit, shaded;
};

/// The shades of a vertex whose model is turned like this. Both have the tint's alpha.
Shades Shade(const Vertex& vertex, const glm::mat3& turn, const Color& tint);

/// The same for shaders: `Shade`.
extern const char* const kShading;

}  // namespace engine::light
