#pragma once

#include "engine/base/Math.h"

/// The one light of the game, and what both sides of the shaders must agree on.
namespace engine::light {

/// How far a shadow reaches over the ground for each metre of height: the sun stands at the lower left, 56 degrees high.
inline constexpr vec2 kShadowReach{0.44f / 0.83f, 0.34f / 0.83f};

/// Shared by all shaders that shade: `Shade` gives a colour in the sun and in its shadow, both sRGB.
inline constexpr const char* kShading = R"(
const vec3 kToSun = vec3(-0.4404, 0.8308, -0.3403);
const vec3 kSun = vec3(0.65, 0.5611, 0.4371);        // #FFEFD6 * 0.65, linear
const vec3 kAmbient = vec3(0.4437, 0.4622, 0.62);    // #DCE0FF * 0.62, linear
const vec3 kOccluded = vec3(0.1923, 0.0801, 0.1315); // #8F5F78 * 0.7, linear

vec3 ToLinear(vec3 c) { return c * (c * (c * 0.305306011 + 0.682171111) + 0.012522878); }
vec3 ToScreen(vec3 c) { return max(1.055 * pow(max(c, vec3(0.0)), vec3(0.416666667)) - 0.055, vec3(0.0)); }

void Shade(vec3 albedo, float openness, vec3 normal, bool glows, out vec3 lit, out vec3 shaded) {
  vec3 own = ToLinear(albedo);
  vec3 ambient = own * kAmbient * mix(kOccluded, vec3(1.0), pow(openness, 1.25));
  shaded = glows ? albedo : ToScreen(ambient);
  lit = glows ? albedo : ToScreen(ambient + own * kSun * max(dot(normal, kToSun), 0.0));
}
)";

}  // namespace engine::light
