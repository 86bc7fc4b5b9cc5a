#include "engine/desktop/StillShadows.h"

#include <algorithm>
#include <cmath>

#include "engine/camera/Camera.h"
#include "engine/desktop/Light.h"
#include "engine/desktop/StillWorld.h"
#include "engine/desktop/Surface.h"
#include "engine/desktop/View.h"

namespace engine {

namespace {

constexpr int kLargest = 2048;  // pixels of the longer side
constexpr float kPixelsPerMetre = 32;
constexpr float kMargin = 1;  // metres added on all sides of an area, for soft shadow edges
constexpr std::size_t kManyChanges = 50;

}  // namespace

const char* const kStillShadowLookup = R"(
uniform sampler2D stillShadows;
uniform vec4 stillShadowPlace;  // xy: corner, zw: 1 / size
const vec2 kShadowReach = vec2(0.530120, 0.409639);

vec3 ShadowPlace(vec3 world) {
  return vec3((world.xz + world.y * kShadowReach - stillShadowPlace.xy) * stillShadowPlace.zw, world.y);
}
/// How much light reaches a place: x from the sun, y from the sky.
vec2 LightAt(vec3 place) {
  vec4 still = texture(stillShadows, place.xy);
  float above = 1.0 - clamp((still.g * 4.0 - place.z - 0.05) * 7.0, 0.0, 1.0);
  return place.z < 0.1 ? still.rb : vec2(above, 1.0);
}
)";

StillShadows::StillShadows(ShadowPainter& painter) : _painter(painter) { Empty(); }

StillShadows::~StillShadows() {
  glDeleteFramebuffers(1, &_frame);
  glDeleteTextures(1, &_picture);
}

void StillShadows::Update(const StillWorld& world, const std::vector<Bounds>& changed,
                          const std::vector<Camera*>& cameras) {
  const bool isFirstFrame = _waiting.empty();
  if (!changed.empty()) {
    const Bounds all = world.ShadowBounds();
    if (all.IsNothing()) return Empty();
    const bool isAllNew = Fit(all) || _wasEmptied || (_isNewScene && changed.size() > kManyChanges);
    if (isAllNew)
      MarkAll();
    else
      for (const Bounds& box : changed) Mark(box);
  }
  // The joined meshes are rebuilt in the frame of a change, so the shadows wait for the next frame.
  if (_waiting.empty() || (isFirstFrame && !_isNewScene)) return;
  ++_version;
  const vec2 pixel = _metres / vec2(_width, _height);
  for (const auto& [from, to] : TakeNext(cameras)) _painter.Draw(world, {_frame, _corner, pixel, from, to});
  if (_waiting.empty()) _isNewScene = false;
}

void StillShadows::DrawAnew(const StillWorld& world) {
  Clear();
  if (!world.ShadowBounds().IsNothing()) MarkAll();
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
  // start at a whole pixel of the painter's low-resolution survey
  from = from / ShadowPainter::kAlign * ShadowPainter::kAlign;
  const int piece = PieceSize();
  for (int y = from.y; y < to.y; y += piece) {
    for (int x = from.x; x < to.x; x += piece) Add({{x, y}, glm::min(to, glm::ivec2(x, y) + piece)});
  }
}

/// During play, a piece of full size would take too long for one frame of a full hotel.
int StillShadows::PieceSize() const { return _isNewScene ? ShadowPainter::kPiece : ShadowPainter::kPiece / 2; }

/// Queues an area, merged with one that already waits where that saves work; areas far apart stay separate.
void StillShadows::Add(Area area) {
  const auto joined = [&](const Area& other) {
    return Area{glm::min(area.from, other.from), glm::max(area.to, other.to)};
  };
  const auto near = std::ranges::find_if(_waiting, [&](const Area& other) {
    const Area both = joined(other);
    return glm::all(glm::lessThanEqual(both.to - both.from, glm::ivec2(PieceSize()))) &&
           WorkOf(both) <= WorkOf(area) + WorkOf(other);
  });
  if (near == _waiting.end()) return _waiting.push_back(area);
  area = joined(*near);
  _waiting.erase(near);
  Add(area);
}

int StillShadows::WorkOf(const Area& area) {
  constexpr int kAnyPiece = 40000;  // the fixed cost of a piece, in pixels
  const glm::ivec2 size = area.to - area.from + 2 * ShadowPainter::kAround;
  return size.x * size.y + kAnyPiece;
}

/// Visible areas come first. Nobody notices a shadow that is a few frames late, so each frame draws one piece; only a
/// new scene, which has nothing to show meanwhile, gets all visible ones at once.
std::vector<StillShadows::Area> StillShadows::TakeNext(const std::vector<Camera*>& cameras) {
  const auto unseen = std::ranges::stable_partition(_waiting, [&](const Area& area) { return IsSeen(area, cameras); });
  const auto seen = _waiting.size() - unseen.size();
  const std::size_t count = _isNewScene ? std::max<std::size_t>(seen, 1) : 1;
  const auto end = _waiting.begin() + static_cast<std::ptrdiff_t>(count);
  std::vector<Area> next(_waiting.begin(), end);
  _waiting.erase(_waiting.begin(), end);
  return next;
}

/// Whether a camera sees anything that is lit by this area of the picture. Points above the ground look up their light
/// where their own shadow falls, so the box also reaches towards the sun.
bool StillShadows::IsSeen(const Area& area, const std::vector<Camera*>& cameras) const {
  const vec2 pixel = _metres / vec2(_width, _height);
  const vec2 from = _corner + vec2(area.from) * pixel - light::kShadowReach * ShadowPainter::kHighest,
             to = _corner + vec2(area.to) * pixel;
  const Bounds box{{from.x, 0, from.y}, {to.x, ShadowPainter::kHighest, to.y}};
  return std::ranges::any_of(cameras, [&](const Camera* camera) {
    return (camera->layers & kWorldLayers) != 0 && IsInView(camera->ProjectionMatrix() * camera->ViewMatrix(), box);
  });
}

/// Replaces the picture by one that fits when the area has outgrown it or has become much smaller; true if so.
bool StillShadows::Fit(const Bounds& area) {
  // Whole metres: a chair that moves at the edge needs no new picture.
  const vec2 from = glm::floor(vec2(area.min.x, area.min.z) - kMargin);
  const vec2 to = glm::ceil(vec2(area.max.x, area.max.z) + kMargin);
  const bool isInside =
      glm::all(glm::greaterThanEqual(from, _corner)) && glm::all(glm::lessThanEqual(to, _corner + _metres));
  const bool isMuchSmaller = (to.x - from.x) * (to.y - from.y) < _metres.x * _metres.y * 0.4f;
  if (isInside && !isMuchSmaller) return false;
  glDeleteFramebuffers(1, &_frame);
  glDeleteTextures(1, &_picture);
  _corner = from;
  _metres = to - from;
  const float scale = std::min(kPixelsPerMetre, kLargest / std::max(_metres.x, _metres.y));
  // Odd, since software rendering compiles all shaders anew for a picture whose size is a power of two.
  _width = static_cast<int>(std::ceil(_metres.x * scale)) | 1;
  _height = static_cast<int>(std::ceil(_metres.y * scale)) | 1;
  _picture = MakeTexture(GL_RGBA8, _width, _height, GL_LINEAR);
  _frame = MakeFrame(_picture);
  Clear();
  return true;
}

/// Nothing stands here any more, so a tiny picture will do: a large one would only take memory.
void StillShadows::Empty() {
  if (!Fit({vec3(0), vec3(1)})) Clear();
}

/// Fills the picture with full light.
void StillShadows::Clear() {
  ++_version;
  _wasEmptied = true;
  _isNewScene = false;
  _waiting.clear();
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  glClearColor(1, 0, 1, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

void StillShadows::Bind(const Program& program) const {
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, _picture);
  program.Set("stillShadows", 0);
  program.Set("stillShadowPlace", vec4(_corner, 1.0f / _metres));
}

}  // namespace engine
