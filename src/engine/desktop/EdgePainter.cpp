#include "engine/desktop/EdgePainter.h"

namespace engine {

namespace {

// Mixes a pixel with its neighbours the more, the further it is from their mean: software drawing has no time for more.
constexpr const char* kFragment = R"(
out vec4 result;
uniform sampler2D world;
uniform ivec2 last;
const vec3 kInShadow = vec3(0.696, 0.728, 0.811);

void main() {
  ivec2 at = ivec2(gl_FragCoord.xy);
  vec4 middle = texelFetch(world, at, 0);
  vec4 around = texelFetch(world, ivec2(at.x, min(at.y + 1, last.y)), 0) +
                texelFetch(world, ivec2(at.x, max(at.y - 1, 0)), 0) +
                texelFetch(world, ivec2(min(at.x + 1, last.x), at.y), 0) +
                texelFetch(world, ivec2(max(at.x - 1, 0), at.y), 0);
  vec4 mean = around * 0.25;
  vec4 color = mix(middle, mean, clamp(abs(mean.g - middle.g) * 12.0 - 0.1, 0.0, 0.55));
#ifdef ON_GROUND
  result = vec4(color.rgb * mix(kInShadow, vec3(1.0), color.a), 1.0);
#else
  result = color;
#endif
})";

}  // namespace

EdgePainter::EdgePainter()
    : _onGround(kFullScreenShader, kFragment, "#define ON_GROUND"), _floating(kFullScreenShader, kFragment) {}

void EdgePainter::Draw(const Surface& surface, GLuint frame, bool hasGround) {
  const Program& program = hasGround ? _onGround : _floating;
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glDisable(GL_BLEND);
  program.Use();
  program.Set("world", 0);
  program.Set("last", surface.Width() - 1, surface.Height() - 1);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, surface.WorldTexture());
  DrawFullScreen();
}

}  // namespace engine
