/*
 * Turns still geometry into a ground picture of light, one piece at a time. `Draw` sends the
 * triangles around the piece and rasterises them twice into height textures: slid along the
 * sunlight, then straight down. A survey pass condenses both into a small picture, and a softening
 * pass combines that with the sun heights and writes the piece into the caller's frame. Each pass
 * reads what earlier ones left, so their order is fixed.
 */
#include "engine/desktop/ShadowPainter.h"

#include <fmt/core.h>

#include "engine/base/LongWork.h"
#include "engine/desktop/Light.h"
#include "engine/desktop/StillWorld.h"
#include "engine/desktop/Surface.h"

namespace engine {

namespace {

constexpr int kSheet = ShadowPainter::kPiece + 2 * ShadowPainter::kAround;
constexpr float kAnyHeight = 1000;

// Slides each vertex along the ground by its height times `reach`, to where its shadow falls.
// Depth runs from 1 at the ground to -1 at `highest`, so the depth test keeps the tallest thing at
// each pixel: with 4 as the highest, a height of 1 gives 0.5, and 3 gives -0.5, which wins.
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

// Surveys the surroundings in a small picture with large pixels: red is the share of the sun that is blocked, green the
// mean height of what blocks it, blue how open the sky is.
constexpr const char* kSurveyFragment = R"(
in vec2 place;
out vec4 result;
uniform sampler2D sunHeight, skyHeight;
uniform vec2 metres;
uniform float highest;
const float kGround = 0.07;

void main() {
  float blocked = 0.0, heights = 0.0, closed = 0.0;
  for (int i = 0; i < 24; ++i) {
    vec2 way = sqrt((float(i) + 0.5) / 24.0) * vec2(cos(float(i) * 2.399963), sin(float(i) * 2.399963));
    float height = texture(sunHeight, place + way * 0.2 / metres).r;
    if (height > kGround) {
      blocked += 1.0;
      heights += height;
    }
    float far = length(way) * 0.4;
    height = max(texture(skyHeight, place + way * 0.4 / metres).r - kGround, 0.0);
    closed += height * inversesqrt(height * height + far * far);
  }
  result = vec4(blocked / 24.0, heights / max(blocked, 1.0) / highest, 1.0 - closed / 24.0, 1.0);
})";

// The higher the thing that throws the shadow, the softer the shadow's edge.
constexpr const char* kSoftenFragment = R"(
in vec2 place;
out vec4 result;
uniform sampler2D sunHeight, survey;
uniform vec2 metres;
uniform float highest;
const float kGround = 0.07;
const float kSoftness = 0.09;
const int kLooks = 24;

void main() {
  vec4 around = texture(survey, place);
  float radius = clamp(around.g * highest * kSoftness * 0.6, 0.03, 0.14);
  // Surroundings that are all lit or all in shadow have no edge to soften.
  int looks = around.r > 0.0 && around.r < 1.0 ? kLooks : 0;
  float lit = 0.0;
  for (int i = 0; i < looks; ++i) {
    vec2 way = sqrt((float(i) + 0.5) / float(kLooks)) * vec2(cos(float(i) * 2.399963), sin(float(i) * 2.399963));
    lit += 1.0 - smoothstep(kGround, kGround + 0.04, texture(sunHeight, place + way * radius / metres).r);
  }
  vec2 pixel = 0.03 / metres;
  float beam = texture(sunHeight, place + pixel).r + texture(sunHeight, place - pixel).r +
               texture(sunHeight, place + vec2(pixel.x, -pixel.y)).r + texture(sunHeight, place + vec2(-pixel.x, pixel.y)).r;
  result = vec4(looks > 0 ? lit / float(kLooks) : 1.0 - around.r, beam * 0.25 / highest, around.b, 1.0);
})";

}  // namespace

ShadowPainter::ShadowPainter()
    : _heights(kHeightVertex, kHeightFragment),
      _survey(kFullScreenShader, kSurveyFragment),
      _soften(kFullScreenShader, kSoftenFragment) {
  glGenRenderbuffers(1, &_depth);
  glBindRenderbuffer(GL_RENDERBUFFER, _depth);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, kSheet, kSheet);
  _sunHeight = MakeTexture(GL_R16F, kSheet, kSheet, GL_NEAREST);
  _skyHeight = MakeTexture(GL_R16F, kSheet, kSheet, GL_NEAREST);
  _surveyPicture = MakeTexture(GL_RGBA8, kSheet / kAlign, kSheet / kAlign, GL_LINEAR);
  // Both height frames can share one depth buffer because `DrawHeights` clears it before each
  // pass.
  _sunFrame = MakeFrame(_sunHeight, _depth);
  _skyFrame = MakeFrame(_skyHeight, _depth);
  _surveyFrame = MakeFrame(_surveyPicture);
  glGenVertexArrays(1, &_casters);
  glGenBuffers(1, &_casterBuffer);
}

ShadowPainter::~ShadowPainter() {
  const GLuint frames[] = {_sunFrame, _skyFrame, _surveyFrame};
  const GLuint textures[] = {_sunHeight, _skyHeight, _surveyPicture};
  glDeleteFramebuffers(3, frames);
  glDeleteTextures(3, textures);
  glDeleteRenderbuffers(1, &_depth);
  glDeleteBuffers(1, &_casterBuffer);
  glDeleteVertexArrays(1, &_casters);
}

void ShadowPainter::Draw(const StillWorld& world, const Piece& piece) {
  const auto [picture, pictureCorner, pixel, from, to] = piece;
  LongWork work("shadows drawn anew:", 0);
  work.Tell([&] { return fmt::format("{} x {} pixels", to.x - from.x, to.y - from.y); });
  const glm::ivec2 used = to - from + 2 * kAround;
  const vec2 corner = pictureCorner + vec2(from - kAround) * pixel, end = corner + vec2(used) * pixel;
  // The sheet spans `kSheet` pixels even for a smaller piece, so its scale equals the picture's.
  const Sheet sheet{corner, float(kSheet) * pixel};
  const int corners = SendCasters(world.CastersOver({{corner.x, -kAnyHeight, corner.y}, {end.x, kAnyHeight, end.y}}));
  glEnable(GL_SCISSOR_TEST);
  // The scissor limits clearing too: a piece of 256 x 256 pixels touches only 320 x 320 of the
  // sheet.
  glScissor(0, 0, used.x, used.y);
  glViewport(0, 0, kSheet, kSheet);
  DrawHeights(corners, sheet, _sunFrame, light::kShadowReach);
  DrawHeights(corners, sheet, _skyFrame, vec2(0));
  glDisable(GL_DEPTH_TEST);
  // The extra pixel covers a remainder: 321 used pixels fill 80 survey pixels and part of another.
  glScissor(0, 0, used.x / kAlign + 1, used.y / kAlign + 1);
  glViewport(0, 0, kSheet / kAlign, kSheet / kAlign);
  // The survey looks up to 0.4 metres away. At 32 pixels per metre that is 12.8 pixels, well
  // within `kAround`.
  DrawLight(_survey, sheet, _surveyFrame, "skyHeight", _skyHeight);
  glScissor(from.x, from.y, to.x - from.x, to.y - from.y);
  // Shifts the sheet so that its margin falls outside the piece: for a `from.x` of 512 the
  // viewport begins at 480, and sheet pixel 32 lands on picture pixel 512. The scissor cuts off
  // the margin.
  glViewport(from.x - kAround, from.y - kAround, kSheet, kSheet);
  // The surveyed mean height sets the blur radius, 0.054 metres per metre, kept between 0.03 and
  // 0.14: a height of 2 gives 0.108. Green holds a height as a share of `kHighest`; the lookup in
  // `StillShadows` multiplies it by a literal 4, so the two must change together.
  DrawLight(_soften, sheet, picture, "survey", _surveyPicture);
  glDisable(GL_SCISSOR_TEST);
}

// Leaves the vertex array bound, since `DrawHeights` doesn't bind it. The result counts vertices,
// three per triangle.
int ShadowPainter::SendCasters(const std::vector<vec3>& corners) const {
  glBindVertexArray(_casters);
  glBindBuffer(GL_ARRAY_BUFFER, _casterBuffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(vec3)), corners.data(), GL_STREAM_DRAW);
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(vec3), nullptr);
  glEnableVertexAttribArray(0);
  return static_cast<int>(corners.size());
}

void ShadowPainter::DrawHeights(int corners, const Sheet& sheet, GLuint frame, vec2 reach) const {
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  glEnable(GL_DEPTH_TEST);
  glEnable(GL_CULL_FACE);
  // Mapping z to the picture's y mirrors the view from above in right-handed coordinates, so
  // triangles that run counter-clockwise there arrive clockwise.
  glFrontFace(GL_CW);
  glDisable(GL_BLEND);
  _heights.Use();
  _heights.Set("corner", sheet.corner);
  _heights.Set("metres", sheet.metres);
  _heights.Set("reach", reach);
  _heights.Set("highest", kHighest);
  glDrawArrays(GL_TRIANGLES, 0, corners);
}

void ShadowPainter::DrawLight(const Program& program, const Sheet& sheet, GLuint frame, const char* secondName,
                              GLuint second) {
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  program.Use();
  program.Set("sunHeight", 0);
  program.Set(secondName, 1);
  program.Set("metres", sheet.metres);
  program.Set("highest", kHighest);
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, second);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, _sunHeight);
  DrawFullScreen();
}

}  // namespace engine
