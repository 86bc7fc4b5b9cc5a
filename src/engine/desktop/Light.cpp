/*
 * Computes the colours of vertices under one sun and an ambient light, and holds the GLSL text
 * that does the same in shaders. Both turn colours to linear light, add up the light there and go
 * back to sRGB last. The constants and formulas stand here twice, so a change to one copy must be
 * made in the other, or still and moving models will differ.
 */
#include "engine/desktop/Light.h"

#include <algorithm>

namespace engine::light {

namespace {

constexpr vec3 kToSun{-0.4404f, 0.8308f, -0.3403f};
constexpr vec3 kSun{0.65f, 0.5611f, 0.4371f};         // #FFEFD6 * 0.65, linear
constexpr vec3 kAmbient{0.4437f, 0.4622f, 0.62f};     // #DCE0FF * 0.62, linear
constexpr vec3 kOccluded{0.1923f, 0.0801f, 0.1315f};  // #8F5F78 * 0.7, linear

// A polynomial close to the sRGB curve, cheaper than a power. Its factors add up to 1, so white
// stays white.
vec3 ToLinear(vec3 c) { return c * (c * (c * 0.305306011f + 0.682171111f) + 0.012522878f); }

std::array<std::uint8_t, 4> ToScreen(vec3 linear, float alpha) {
  std::array<std::uint8_t, 4> bytes{};
  for (int i = 0; i < 3; ++i) {
    // A negative base would make the power NaN. Black gives -0.055 here, which the clamp below
    // lifts to 0.
    const float value = 1.055f * std::pow(std::max(linear[i], 0.0f), 0.416666667f) - 0.055f;
    bytes[i] = static_cast<std::uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
  }
  bytes[3] = static_cast<std::uint8_t>(std::clamp(alpha, 0.0f, 1.0f) * 255 + 0.5f);
  return bytes;
}

}  // namespace

Bounds WithShadow(const Bounds& box) {
  if (box.IsNothing()) return box;
  // A top 2 m above the ground reaches 1.06 m along x and 0.82 m along z; one below the ground
  // reaches nowhere.
  const vec2 reach = kShadowReach * std::max(box.max.y, 0.0f);
  Bounds all = box;
  // The shadow falls towards positive x and z, so moving the upper corner is enough.
  all.Include(box.max + vec3(reach.x, 0, reach.y));
  return all;
}

Shades Shade(const Vertex& vertex, const glm::mat3& turn, const Color& tint) {
  const vec3 albedo = vec3(vertex.color[0], vertex.color[1], vertex.color[2]) / 255.0f * vec3(tint.r, tint.g, tint.b);
  const vec3 own = ToLinear(albedo);
  // A fourth normal byte above 63 marks a vertex that ignores light: it looks the same in sun and
  // shadow.
  if (vertex.normal[3] > 63) {
    const auto plain = ToScreen(own, tint.a);
    return {plain, plain};
  }
  // The tiny push upwards keeps a zero normal from being normalized to NaN.
  const vec3 normal = glm::normalize(turn * vec3(vertex.normal[0], vertex.normal[1], vertex.normal[2]) + kUp * 1e-4f);
  // The alpha of the vertex colour isn't opacity but how open the place is: 255 gets the full
  // ambient light, 0 gets it multiplied by `kOccluded`.
  const float openness = std::pow(static_cast<float>(vertex.color[3]) / 255.0f, 1.25f);
  const vec3 ambient = own * kAmbient * glm::mix(kOccluded, vec3(1), openness);
  return {ToScreen(ambient + own * kSun * std::max(glm::dot(normal, kToSun), 0.0f), tint.a), ToScreen(ambient, tint.a)};
}

const char* const kShading = R"(
const vec3 kToSun = vec3(-0.4404, 0.8308, -0.3403);
const vec3 kSun = vec3(0.65, 0.5611, 0.4371);
const vec3 kAmbient = vec3(0.4437, 0.4622, 0.62);
const vec3 kOccluded = vec3(0.1923, 0.0801, 0.1315);

vec3 ToLinear(vec3 c) { return c * (c * (c * 0.305306011 + 0.682171111) + 0.012522878); }
vec3 ToScreen(vec3 c) { return max(1.055 * pow(max(c, vec3(0.0)), vec3(0.416666667)) - 0.055, vec3(0.0)); }

/// `sun` is the share of sunlight that reaches the surface, 0 to 1.
vec3 Shade(vec3 albedo, float openness, vec3 normal, float sun) {
  vec3 own = ToLinear(albedo);
  vec3 light = kAmbient * mix(kOccluded, vec3(1.0), pow(openness, 1.25)) + kSun * max(dot(normal, kToSun), 0.0) * sun;
  return ToScreen(own * light);
}
)";

}  // namespace engine::light
