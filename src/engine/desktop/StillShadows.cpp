#include "engine/desktop/StillShadows.h"

#include <algorithm>
#include <cmath>

#include "engine/desktop/Light.h"
#include "engine/desktop/StillWorld.h"
#include "engine/desktop/Surface.h"

namespace engine {

namespace {

constexpr int kLargest = 2048;  // pixels of the longer side
constexpr float kPixelsPerMetre = 32;
constexpr float kMargin = 1;  // metres around everything, for soft edges

constexpr const char* kHeightVertex = R"(
layout(location = 0) in vec3 position;
uniform vec2 corner, metres, reach;
uniform float highest;
out float height;
void main() {
  height = clamp(position.y, 0.0, highest);
  vec2 place = (position.xz + height * reach - corner) / metres;
  gl_Position = vec4(place * 2.0 - 1.0, 1.0 - 2.0 * height / highest, 1.0);
})";

constexpr const char* kHeightFragment = R"(
in float height;
out float result;
void main() { result = height; })";

// Edges are the softer the higher the thing is that throws the shadow.
constexpr const char* kSoftenFragment = R"(
in vec2 place;
out vec4 result;
uniform sampler2D sunHeight, skyHeight;
uniform vec2 metres;
uniform float highest;
const float kGround = 0.07;
const float kSoftness = 0.09;
const float kGolden = 2.399963;

void main() {
  float blockers = 0.0, heights = 0.0;
  for (int i = 0; i < 16; ++i) {
    vec2 offset = sqrt((float(i) + 0.5) / 16.0) * vec2(cos(float(i) * kGolden), sin(float(i) * kGolden));
    float height = texture(sunHeight, place + offset * 0.13 / metres).r;
    if (height <= kGround) continue;
    blockers += 1.0;
    heights += height;
  }
  float sun = 1.0;
  if (blockers > 0.0) {
    float radius = clamp(heights / blockers * kSoftness * 0.6, 0.03, 0.14);
    float lit = 0.0;
    for (int i = 0; i < 32; ++i) {
      vec2 offset = sqrt((float(i) + 0.5) / 32.0) * vec2(cos(float(i) * kGolden), sin(float(i) * kGolden));
      lit += 1.0 - smoothstep(kGround, kGround + 0.04, texture(sunHeight, place + offset * radius / metres).r);
    }
    sun = lit / 32.0;
  }
  float beam = 0.0, closed = 0.0;
  for (int i = 0; i < 8; ++i) {
    vec2 offset = vec2(cos(float(i) * 0.785398), sin(float(i) * 0.785398));
    beam += texture(sunHeight, place + offset * 0.04 / metres).r / 8.0;
    for (int ring = 1; ring <= 3; ++ring) {
      float far = float(ring) * 0.13;
      float height = max(texture(skyHeight, place + offset * far / metres).r - kGround, 0.0);
      closed += height * inversesqrt(height * height + far * far) / 24.0;
    }
  }
  result = vec4(sun, beam / highest, 1.0 - closed, 1.0);
})";

}  // namespace

const char* const kStillShadowLookup = R"(
uniform sampler2D stillShadows;
uniform vec4 stillShadowPlace;  // corner, one by size
const vec2 kShadowReach = vec2(0.530120, 0.409639);

vec3 ShadowPlace(vec3 world) {
  return vec3((world.xz + world.y * kShadowReach - stillShadowPlace.xy) * stillShadowPlace.zw, world.y);
}
/// x: sun, y: sky.
vec2 LightAt(vec3 place) {
  vec4 still = texture(stillShadows, place.xy);
  float above = 1.0 - clamp((still.g * 4.0 - place.z - 0.05) * 7.0, 0.0, 1.0);
  return place.z < 0.1 ? still.rb : vec2(above, 1.0);
}
)";

StillShadows::StillShadows() : _heights(kHeightVertex, kHeightFragment), _soften(kFullScreenShader, kSoftenFragment) {
  Fit({vec3(0), vec3(1)});
}

StillShadows::~StillShadows() { Release(); }

void StillShadows::Release() {
  const GLuint frames[] = {_sunFrame, _skyFrame, _pictureFrame}, textures[] = {_sunHeight, _skyHeight, _picture};
  glDeleteFramebuffers(3, frames);
  glDeleteTextures(3, textures);
  glDeleteRenderbuffers(1, &_depth);
}

void StillShadows::Update(const StillWorld& world, const Bounds& changed) {
  if (changed.IsNothing()) return;
  const Bounds all = world.ShadowBounds();
  Bounds area = light::WithShadow(changed);
  if (Fit(all.IsNothing() ? Bounds{} : all)) area = all;
  area.min -= kMargin;
  area.max += kMargin;
  const vec2 scale = vec2(_width, _height) / _metres;
  const vec2 from = glm::clamp((vec2(area.min.x, area.min.z) - _corner) * scale, vec2(0), vec2(_width, _height));
  const vec2 to = glm::clamp((vec2(area.max.x, area.max.z) - _corner) * scale, vec2(0), vec2(_width, _height));
  glEnable(GL_SCISSOR_TEST);
  glScissor(static_cast<int>(from.x), static_cast<int>(from.y), static_cast<int>(std::ceil(to.x - from.x)),
            static_cast<int>(std::ceil(to.y - from.y)));
  DrawHeights(world, area, _sunFrame, light::kShadowReach);
  DrawHeights(world, area, _skyFrame, vec2(0));
  Soften();
  glDisable(GL_SCISSOR_TEST);
}

/// Makes room for all of an area; true when the picture is a new one.
bool StillShadows::Fit(const Bounds& area) {
  const vec2 from = vec2(area.min.x, area.min.z) - kMargin, to = vec2(area.max.x, area.max.z) + kMargin;
  const bool isInside =
      glm::all(glm::greaterThanEqual(from, _corner)) && glm::all(glm::lessThanEqual(to, _corner + _metres));
  const bool isMuchSmaller = (to.x - from.x) * (to.y - from.y) < _metres.x * _metres.y * 0.4f;
  if (isInside && !isMuchSmaller) return false;
  Release();
  _corner = from;
  _metres = to - from;
  const float scale = std::min(kPixelsPerMetre, kLargest / std::max(_metres.x, _metres.y));
  _width = static_cast<int>(std::ceil(_metres.x * scale));
  _height = static_cast<int>(std::ceil(_metres.y * scale));
  glGenRenderbuffers(1, &_depth);
  glBindRenderbuffer(GL_RENDERBUFFER, _depth);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, _width, _height);
  _sunHeight = MakeTexture(GL_R16F, _width, _height, GL_NEAREST);
  _skyHeight = MakeTexture(GL_R16F, _width, _height, GL_NEAREST);
  _picture = MakeTexture(GL_RGBA8, _width, _height, GL_LINEAR);
  _sunFrame = MakeFrame(_sunHeight, _depth);
  _skyFrame = MakeFrame(_skyHeight, _depth);
  _pictureFrame = MakeFrame(_picture);
  glClearColor(1, 0, 1, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  return true;
}

void StillShadows::DrawHeights(const StillWorld& world, const Bounds& area, GLuint frame, vec2 reach) {
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glViewport(0, 0, _width, _height);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  glEnable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glDisable(GL_BLEND);
  _heights.Use();
  _heights.Set("corner", _corner);
  _heights.Set("metres", _metres);
  _heights.Set("reach", reach);
  _heights.Set("highest", kHighest);
  world.DrawCasters(area);
}

void StillShadows::Soften() {
  glBindFramebuffer(GL_FRAMEBUFFER, _pictureFrame);
  glDisable(GL_DEPTH_TEST);
  _soften.Use();
  _soften.Set("sunHeight", 0);
  _soften.Set("skyHeight", 1);
  _soften.Set("metres", _metres);
  _soften.Set("highest", kHighest);
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, _skyHeight);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, _sunHeight);
  DrawFullScreen();
}

void StillShadows::Bind(const Program& program) const {
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, _picture);
  program.Set("stillShadows", 0);
  program.Set("stillShadowPlace", vec4(_corner, 1.0f / _metres));
}

}  // namespace engine
