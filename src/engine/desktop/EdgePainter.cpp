#include "engine/desktop/EdgePainter.h"

namespace engine {

namespace {

// The more a pixel differs from the mean of its neighbours, the more it is blended with them. Software rendering has no
// time for better smoothing.
constexpr const char* kFragment = R"(
in vec2 place;
out vec4 result;
uniform sampler2D world;
const vec3 kInShadow = vec3(0.696, 0.728, 0.811);

void main() {
  vec4 middle = texture(world, place);
  vec4 mean = 0.25 * (textureOffset(world, place, ivec2(0, 1)) + textureOffset(world, place, ivec2(0, -1)) +
                      textureOffset(world, place, ivec2(1, 0)) + textureOffset(world, place, ivec2(-1, 0)));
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
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, surface.WorldTexture());
  DrawFullScreen();
}

}  // namespace engine
