#pragma once

#include <array>
#include <cstdint>

#include "engine/base/Math.h"
#include "engine/model/Mesh.h"

/// The lighting of the game. Moving models are lit by the graphics card, static ones once, by the processor: both must
/// get the same colours.
namespace engine::light {

/// How far a shadow reaches over the ground for each metre of height: the sun stands at the lower left, 56 degrees
/// high.
inline constexpr vec2 kShadowReach{0.44f / 0.83f, 0.34f / 0.83f};
/// A vector towards the sun that rises by one metre.
inline constexpr vec3 kUpToSun{-kShadowReach.x, 1, -kShadowReach.y};

/// The box, made wide enough for the shadow that its contents throw on the ground.
Bounds WithShadow(const Bounds& box);

/// One colour in sunlight and in shadow, sRGB.
struct Shades {
  std::array<std::uint8_t, 4> lit, shaded;
};

/// The colours of a vertex whose model is rotated by `turn`. Both have the alpha of `tint`.
Shades Shade(const Vertex& vertex, const glm::mat3& turn, const Color& tint);

/// GLSL code with the same `Shade`, for shaders.
extern const char* const kShading;

}  // namespace engine::light
