#include "engine/desktop/StillShadows.h"

#include <fmt/core.h>
#include <malloc.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/LongWork.h"
#include "engine/camera/Camera.h"
#include "engine/desktop/Light.h"
#include "engine/desktop/StillWorld.h"
#include "engine/desktop/Surface.h"
#include "engine/desktop/View.h"

namespace engine {

namespace {

constexpr int kLargest = 2048;  // pixels of the longer side
constexpr float kPixelsPerMetre = 32;
constexpr int kSurveyScale = 4;  // pixels of the picture for one of the survey
constexpr float kMargin = 1;     // metres around everything, for soft edges
constexpr float kAnyHeight = 1000;
constexpr int kPiece = 512;  // pixels of the picture that are drawn in one go
constexpr int kAround = 32;  // pixels around a piece that its soft edges look at
constexpr int kSheet = kPiece + 2 * kAround;
constexpr std::size_t kManyChanges = 50;
constexpr std::size_t kMostFrames = 4;  // until all that is seen is drawn anew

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

// A rough look around, in few large pixels: red is the share of the sun that is blocked, green the mean height of what
// blocks it, blue how open the sky is.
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

// Edges are the softer the higher the thing is that throws the shadow.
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
  // Where all around is the same there is nothing to soften.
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

StillShadows::StillShadows()
    : _heights(kHeightVertex, kHeightFragment),
      _survey(kFullScreenShader, kSurveyFragment),
      _soften(kFullScreenShader, kSoftenFragment) {
  glGenRenderbuffers(1, &_depth);
  glBindRenderbuffer(GL_RENDERBUFFER, _depth);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, kSheet, kSheet);
  _sunHeight = MakeTexture(GL_R16F, kSheet, kSheet, GL_NEAREST);
  _skyHeight = MakeTexture(GL_R16F, kSheet, kSheet, GL_NEAREST);
  _surveyPicture = MakeTexture(GL_RGBA8, kSheet / kSurveyScale, kSheet / kSurveyScale, GL_LINEAR);
  _sunFrame = MakeFrame(_sunHeight, _depth);
  _skyFrame = MakeFrame(_skyHeight, _depth);
  _surveyFrame = MakeFrame(_surveyPicture);
  glGenVertexArrays(1, &_casters);
  glGenBuffers(1, &_casterBuffer);
  Fit({vec3(0), vec3(1)});
}

StillShadows::~StillShadows() {
  const GLuint frames[] = {_sunFrame, _skyFrame, _surveyFrame, _pictureFrame};
  const GLuint textures[] = {_sunHeight, _skyHeight, _surveyPicture, _picture};
  glDeleteFramebuffers(4, frames);
  glDeleteTextures(4, textures);
  glDeleteRenderbuffers(1, &_depth);
  glDeleteBuffers(1, &_casterBuffer);
  glDeleteVertexArrays(1, &_casters);
}

void StillShadows::Update(const StillWorld& world, const std::vector<Bounds>& changed,
                          const std::vector<Camera*>& cameras) {
  const bool isFirstFrame = _waiting.empty();
  if (!changed.empty()) {
    const Bounds all = world.ShadowBounds();
    if (all.IsNothing()) return Clear();  // perhaps between two scenes: the next one may take the same picture
    const bool isAllNew = Fit(all) || _wasEmptied || (_isNewScene && changed.size() > kManyChanges);
    if (isAllNew)
      MarkAll();
    else
      for (const Bounds& box : changed) Mark(box);
  }
  // The frame in which something changed has joined meshes to rebuild already.
  if (_waiting.empty() || (isFirstFrame && !_isNewScene)) return;
  ++_version;
  glEnable(GL_SCISSOR_TEST);
  for (const Area& area : TakeNext(cameras)) DrawPiece(world, area);
  glDisable(GL_SCISSOR_TEST);
  if (!_waiting.empty() || !std::exchange(_isNewScene, false)) return;
  // Loading and drawing all of it leaves much memory behind that the window would never give back.
  const LongWork work("memory given back:");
  glFinish();
  malloc_trim(0);
}

void StillShadows::MarkAll() {
  _waiting.clear();
  _wasEmptied = false;
  _isNewScene = true;
  Mark({0, 0}, {_width, _height});
}

void StillShadows::Mark(const Bounds& changed) {
  const Bounds area = light::WithShadow(changed);
  const vec2 size(_width, _height), scale = size / _metres;
  const vec2 from = (vec2(area.min.x, area.min.z) - kMargin - _corner) * scale;
  const vec2 to = (vec2(area.max.x, area.max.z) + kMargin - _corner) * scale;
  Mark(glm::clamp(from, vec2(0), size), glm::ceil(glm::clamp(to, vec2(0), size)));
}

void StillShadows::Mark(glm::ivec2 from, glm::ivec2 to) {
  from = from / kSurveyScale * kSurveyScale;  // whole pixels of the survey
  for (int y = from.y; y < to.y; y += kPiece) {
    for (int x = from.x; x < to.x; x += kPiece) Add({{x, y}, glm::min(to, glm::ivec2(x, y) + kPiece)});
  }
}

/// Joins it to another one where that spares work: places far apart stay apart.
void StillShadows::Add(Area area) {
  const auto joined = [&](const Area& other) {
    return Area{glm::min(area.from, other.from), glm::max(area.to, other.to)};
  };
  const auto near = std::ranges::find_if(_waiting, [&](const Area& other) {
    const Area both = joined(other);
    return glm::all(glm::lessThanEqual(both.to - both.from, glm::ivec2(kPiece))) &&
           WorkOf(both) <= WorkOf(area) + WorkOf(other);
  });
  if (near == _waiting.end()) return _waiting.push_back(area);
  area = joined(*near);
  _waiting.erase(near);
  Add(area);
}

int StillShadows::WorkOf(const Area& area) {
  constexpr int kAnyPiece = 40000;  // to begin one costs as much as these pixels
  const glm::ivec2 size = area.to - area.from + 2 * kAround;
  return size.x * size.y + kAnyPiece;
}

/// What is seen comes first. A few frames later nobody minds, so one frame needn't bear all that changed.
std::vector<StillShadows::Area> StillShadows::TakeNext(const std::vector<Camera*>& cameras) {
  const auto unseen = std::ranges::stable_partition(_waiting, [&](const Area& area) { return IsSeen(area, cameras); });
  const auto seen = _waiting.size() - unseen.size();
  const std::size_t count = _isNewScene ? std::max<std::size_t>(seen, 1) : 1 + seen / kMostFrames;
  const auto end = _waiting.begin() + static_cast<std::ptrdiff_t>(count);
  std::vector<Area> next(_waiting.begin(), end);
  _waiting.erase(_waiting.begin(), end);
  return next;
}

/// What stands there at any height looks up its light on the ground where its shadow falls.
bool StillShadows::IsSeen(const Area& area, const std::vector<Camera*>& cameras) const {
  const vec2 pixel = _metres / vec2(_width, _height);
  const vec2 from = _corner + vec2(area.from) * pixel - light::kShadowReach * kHighest,
             to = _corner + vec2(area.to) * pixel;
  const Bounds box{{from.x, 0, from.y}, {to.x, kHighest, to.y}};
  return std::ranges::any_of(cameras, [&](const Camera* camera) {
    return (camera->layers & kWorldLayers) != 0 && IsInView(camera->ProjectionMatrix() * camera->ViewMatrix(), box);
  });
}

/// Makes room for all of an area; true when the picture is a new one.
bool StillShadows::Fit(const Bounds& area) {
  // Whole metres: a chair that moves at the edge needs no new picture.
  const vec2 from = glm::floor(vec2(area.min.x, area.min.z) - kMargin);
  const vec2 to = glm::ceil(vec2(area.max.x, area.max.z) + kMargin);
  const bool isInside =
      glm::all(glm::greaterThanEqual(from, _corner)) && glm::all(glm::lessThanEqual(to, _corner + _metres));
  const bool isMuchSmaller = (to.x - from.x) * (to.y - from.y) < _metres.x * _metres.y * 0.4f;
  if (isInside && !isMuchSmaller) return false;
  glDeleteFramebuffers(1, &_pictureFrame);
  glDeleteTextures(1, &_picture);
  _corner = from;
  _metres = to - from;
  const float scale = std::min(kPixelsPerMetre, kLargest / std::max(_metres.x, _metres.y));
  _width = static_cast<int>(std::ceil(_metres.x * scale));
  _height = static_cast<int>(std::ceil(_metres.y * scale));
  _picture = MakeTexture(GL_RGBA8, _width, _height, GL_LINEAR);
  _pictureFrame = MakeFrame(_picture);
  Clear();
  return true;
}

/// No shadows anywhere.
void StillShadows::Clear() {
  ++_version;
  _wasEmptied = true;
  _waiting.clear();
  glBindFramebuffer(GL_FRAMEBUFFER, _pictureFrame);
  glClearColor(1, 0, 1, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

void StillShadows::DrawPiece(const StillWorld& world, const Area& area) {
  const auto [from, to] = area;
  LongWork work("shadows drawn anew:", 0);
  work.Tell([&] { return fmt::format("{} x {} pixels", to.x - from.x, to.y - from.y); });
  const vec2 pixel = _metres / vec2(_width, _height);
  const vec2 corner = _corner + vec2(from - kAround) * pixel;
  const glm::ivec2 used = to - from + 2 * kAround;
  const vec2 end = corner + vec2(used) * pixel;
  const Sheet sheet{corner, float(kSheet) * pixel};
  const int corners = SendCasters(world.CastersOver({{corner.x, -kAnyHeight, corner.y}, {end.x, kAnyHeight, end.y}}));
  glScissor(0, 0, used.x, used.y);
  glViewport(0, 0, kSheet, kSheet);
  DrawHeights(corners, sheet, _sunFrame, light::kShadowReach);
  DrawHeights(corners, sheet, _skyFrame, vec2(0));
  glDisable(GL_DEPTH_TEST);
  glScissor(0, 0, used.x / kSurveyScale + 1, used.y / kSurveyScale + 1);
  glViewport(0, 0, kSheet / kSurveyScale, kSheet / kSurveyScale);
  DrawLight(_survey, sheet, _surveyFrame, "skyHeight", _skyHeight);
  glScissor(from.x, from.y, to.x - from.x, to.y - from.y);
  glViewport(from.x - kAround, from.y - kAround, kSheet, kSheet);
  DrawLight(_soften, sheet, _pictureFrame, "survey", _surveyPicture);
}

int StillShadows::SendCasters(const std::vector<vec3>& corners) const {
  glBindVertexArray(_casters);
  glBindBuffer(GL_ARRAY_BUFFER, _casterBuffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(vec3)), corners.data(), GL_STREAM_DRAW);
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(vec3), nullptr);
  glEnableVertexAttribArray(0);
  return static_cast<int>(corners.size());
}

void StillShadows::DrawHeights(int corners, const Sheet& sheet, GLuint frame, vec2 reach) const {
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  glEnable(GL_DEPTH_TEST);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  glDisable(GL_BLEND);
  _heights.Use();
  _heights.Set("corner", sheet.corner);
  _heights.Set("metres", sheet.metres);
  _heights.Set("reach", reach);
  _heights.Set("highest", kHighest);
  glDrawArrays(GL_TRIANGLES, 0, corners);
}

void StillShadows::DrawLight(const Program& program, const Sheet& sheet, GLuint frame, const char* secondName,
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

void StillShadows::Bind(const Program& program) const {
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, _picture);
  program.Set("stillShadows", 0);
  program.Set("stillShadowPlace", vec4(_corner, 1.0f / _metres));
}

}  // namespace engine
