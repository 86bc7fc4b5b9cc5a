#include "engine/desktop/EdgePainter.h"

namespace engine {

namespace {

// Looks for a jump of brightness around the pixel, then takes the mean along the edge.
constexpr const char* kFragment = R"(
in vec2 place;
out vec4 result;
uniform sampler2D world;
uniform vec2 pixel;
const vec3 kBrightness = vec3(0.3, 0.59, 0.11);
const vec3 kInShadow = vec3(0.696, 0.728, 0.811);

vec4 Finish(vec4 color) {
#ifdef ON_GROUND
  return vec4(color.rgb * mix(kInShadow, vec3(1.0), color.a), 1.0);
#else
  return color;
#endif
}

void main() {
  ivec2 at = ivec2(gl_FragCoord.xy);
  vec4 middle = texelFetch(world, at, 0);
  float m = dot(middle.rgb, kBrightness);
  float a = dot(textureOffset(world, place, ivec2(-1, 1)).rgb, kBrightness);
  float b = dot(textureOffset(world, place, ivec2(1, 1)).rgb, kBrightness);
  float c = dot(textureOffset(world, place, ivec2(-1, -1)).rgb, kBrightness);
  float d = dot(textureOffset(world, place, ivec2(1, -1)).rgb, kBrightness);
  float lowest = min(m, min(min(a, b), min(c, d)));
  float highest = max(m, max(max(a, b), max(c, d)));
  if (highest - lowest < max(0.04, highest * 0.1)) {
    result = Finish(middle);
    return;
  }
  vec2 along = vec2(c + d - a - b, a + c - b - d);
  float least = max((a + b + c + d) * 0.03, 0.008);
  along = clamp(along / (min(abs(along.x), abs(along.y)) + least), -8.0, 8.0) * pixel;
  vec4 near = (texture(world, place - along / 6.0) + texture(world, place + along / 6.0)) * 0.5;
  vec4 wide = near * 0.5 + (texture(world, place - along * 0.5) + texture(world, place + along * 0.5)) * 0.25;
  float brightness = dot(wide.rgb, kBrightness);
  result = Finish(brightness < lowest || brightness > highest ? near : wide);
})";

}  // namespace

EdgePainter::EdgePainter()
    : _onGround(kFullScreenShader, kFragment, "#define ON_GROUND"), _floating(kFullScreenShader, kFragment) {}

void EdgePainter::Draw(const Surface& surface, bool hasGround) {
  const Program& program = hasGround ? _onGround : _floating;
  surface.UsePicture();
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glDisable(GL_BLEND);
  program.Use();
  program.Set("world", 0);
  program.Set("pixel", 1.0f / vec2(surface.Width(), surface.Height()));
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, surface.WorldTexture());
  DrawFullScreen();
}

}  // namespace engine
