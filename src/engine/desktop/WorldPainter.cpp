/*
 * Draws the models of each scene in two passes: the still ones joined together, the moving or
 * transparent ones as instances. `Update` comes first in a frame, because it sorts the models into
 * one `Ground` per scene and brings that scene's still geometry and shadows up to date.
 * `DrawStill` and `DrawMoving` then go through the same grounds, and the second leaves out
 * whatever the still world holds. The lists of items and instances are scratch space, refilled for
 * each ground or batch.
 */
#include "engine/desktop/WorldPainter.h"

#include <algorithm>
#include <ctime>
#include <glm/gtc/matrix_access.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <utility>

#include "engine/camera/Camera.h"
#include "engine/desktop/Light.h"
#include "engine/desktop/View.h"
#include "engine/model/ModelView.h"
#include "engine/scene/Scene.h"

namespace engine {

namespace {

// Each instance brings three rows of its world matrix. `local.w` is 1, so the fourth number of a
// row shifts the position; normals leave it out. Multiplying by `tint.a` gives the premultiplied
// colour that the blending in `DrawMoving` expects.
constexpr const char* kMovingVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;  // w: 1 for unlit vertices, else 0
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 rowX;
layout(location = 4) in vec4 rowY;
layout(location = 5) in vec4 rowZ;
layout(location = 6) in vec4 tint;
uniform mat4 clip;
out vec4 shown;
void main() {
  vec4 local = vec4(position, 1.0);
  vec3 world = vec3(dot(rowX, local), dot(rowY, local), dot(rowZ, local));
  vec3 facing = vec3(dot(rowX.xyz, normal.xyz), dot(rowY.xyz, normal.xyz), dot(rowZ.xyz, normal.xyz));
  vec3 albedo = color.rgb * tint.rgb;
  // A model scaled flat, as when it starts to pop up, loses the normals of its upper faces: they are lit as facing up.
  vec3 shaded = Shade(albedo, color.a, normalize(facing + vec3(0.0, 1e-5, 0.0)), LightAt(ShadowPlace(world)).x);
  shown = vec4(normal.w > 0.5 ? albedo : shaded, 1.0) * tint.a;
  gl_Position = clip * vec4(world, 1.0);
})";

// Both colours come with the vertex and the light mixes them: 0 gives `shaded`, 1 gives `lit`. One
// lookup per vertex is enough where corners lie close together.
constexpr const char* kSmallVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 lit;
layout(location = 2) in vec3 shaded;
uniform mat4 clip;
out vec4 shown;
void main() {
  shown = vec4(mix(shaded, lit, LightAt(ShadowPlace(position)).x), 1.0);
  gl_Position = clip * vec4(position, 1.0);
})";

constexpr const char* kPlainFragment = R"(
in vec4 shown;
out vec4 result;
void main() { result = shown; })";

constexpr const char* kLargeVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 litColor;
layout(location = 2) in vec3 shadedColor;
uniform mat4 clip;
out vec3 lit, shaded, shadowPlace;
void main() {
  lit = litColor;
  shaded = shadedColor;
  shadowPlace = ShadowPlace(position);
  gl_Position = clip * vec4(position, 1.0);
})";

// The light is looked up for each pixel, since a shadow's edge may cross a large face far from its
// corners. `light.y` halves the colour at 0 and leaves it alone at 1.
constexpr const char* kLargeFragment = R"(
in vec3 lit, shaded, shadowPlace;
out vec4 result;
void main() {
  vec2 light = LightAt(shadowPlace);
  result = vec4(mix(shaded, lit, light.x) * (0.5 + 0.5 * light.y), 1.0);
})";

/// Whether a metre of a model is a small part of the picture's height.
bool IsFarAway(const mat4& toScreen, float distance) {
  constexpr float kSmall = 0.12f;  // of half the height
  // The second row's length is a metre's greatest reach upwards in clip space; over the distance,
  // 1 means half the picture. A length of 2 at a distance of 20 gives 0.1, which is far; at 10 it
  // gives 0.2, which isn't.
  return glm::length(vec3(glm::row(toScreen, 1))) < kSmall * distance;
}

/// While a `Margin` lives, the viewport reaches beyond the picture; draw with `Around(clip)`, so that the picture stays
/// where it is. Software rendering draws a thousand faces the slow way when one of them crosses the edge of the
/// viewport.
class Margin {
 public:
  Margin() {
    glGetIntegerv(GL_VIEWPORT, &_picture.x);
    glViewport(_picture.x - kPixels, _picture.y - kPixels, _picture.z + 2 * kPixels, _picture.w + 2 * kPixels);
  }
  ~Margin() { glViewport(_picture.x, _picture.y, _picture.z, _picture.w); }

  mat4 Around(const mat4& clip) const {
    const vec2 size(_picture.z, _picture.w);
    // Shrinks the picture by as much as the viewport grew: 1024 pixels in a viewport of 2048 give
    // 0.5, so the right edge lands on -512 + 0.75 * 2048 = 1024, as before.
    return glm::scale(mat4(1), vec3(size / (size + 2.0f * kPixels), 1)) * clip;
  }

 private:
  static constexpr int kPixels = 512;
  glm::ivec4 _picture;
};

/// How long the computer has slept since it was started: one clock runs on meanwhile, the other doesn't.
double SecondsAsleep() {
  timespec always{}, awake{};
  clock_gettime(CLOCK_BOOTTIME, &always);
  clock_gettime(CLOCK_MONOTONIC, &awake);
  // The nanoseconds may differ by less than zero, and the sum evens that out: 5 seconds and
  // -300,000,000 nanoseconds make 4.7 seconds.
  return static_cast<double>(always.tv_sec - awake.tv_sec) + static_cast<double>(always.tv_nsec - awake.tv_nsec) * 1e-9;
}

std::string Looking(std::string_view shader) { return std::string(kStillShadowLookup).append(shader); }

}  // namespace

WorldPainter::WorldPainter()
    : _moving(light::kShading + Looking(kMovingVertex), kPlainFragment),
      _small(Looking(kSmallVertex), kPlainFragment),
      _large(Looking(kLargeVertex), Looking(kLargeFragment)),
      _asleep(SecondsAsleep()) {
  glGenBuffers(1, &_instances);
}

WorldPainter::~WorldPainter() { glDeleteBuffers(1, &_instances); }

void WorldPainter::Update(const std::vector<ModelView*>& models, const std::vector<Camera*>& cameras) {
  _isSeen = !cameras.empty();
  const double asleep = SecondsAsleep();
  const bool hasSlept = asleep > std::exchange(_asleep, asleep) + 1;  // some cards lose the shadow picture in sleep
  // All lists are emptied before any is filled, so a scene that lost its last model hands its
  // still world an empty list and not old pointers.
  for (const auto& ground : _grounds) ground->models.clear();
  for (ModelView* view : models) GroundOf(view->GetNode().GetScene()).models.push_back(view);
  for (const auto& ground : _grounds) {
    const bool isSeen = std::ranges::any_of(
        cameras, [&](const Camera* camera) { return camera->GetNode().GetScene().Id() == ground->scene; });
    ground->still.Update(ground->models, isSeen);
    if (hasSlept) ground->shadows.DrawAnew(ground->still);
    // Shadows wait until the still geometry is joined, and `IsPreparing` stays true until then.
    if (ground->still.IsJoined()) ground->shadows.Update(ground->still, ground->still.TakeChanged(), cameras);
  }
  _meshes.Clean();
}

/// Reuses the `Ground` of a scene that is gone.
WorldPainter::Ground& WorldPainter::GroundOf(const Scene& scene) {
  auto ground = std::ranges::find(_grounds, scene.Id(), [](const auto& each) { return each->scene; });
  if (ground == _grounds.end()) {
    // A ground that still holds geometry isn't taken, even if its scene has no models at the
    // moment.
    ground =
        std::ranges::find_if(_grounds, [](const auto& each) { return each->models.empty() && each->still.IsEmpty(); });
  }
  if (ground == _grounds.end()) ground = _grounds.insert(ground, std::make_unique<Ground>(_shadowPainter));
  (*ground)->scene = scene.Id();
  return **ground;
}

bool WorldPainter::IsPreparing() const {
  return std::ranges::any_of(
      _grounds, [](const auto& ground) { return !ground->still.IsJoined() || ground->shadows.IsNewScene(); });
}

unsigned WorldPainter::StillVersion() const {
  unsigned version = 0;
  for (const auto& ground : _grounds) version += ground->still.Version() + ground->shadows.Version();
  return version;
}

void WorldPainter::Collect(const Camera& camera, const mat4& clip, const Ground& ground) {
  _solid.clear();
  _clear.clear();
  for (ModelView* view : ground.models) {
    const Node& node = view->GetNode();
    const bool isHere = (node.layers & camera.layers) != 0 && view->tint.a > 0 && !ground.still.Holds(*view);
    // When `Update` got cameras, a model that is being built is left out until a later frame;
    // without cameras its mesh is asked for all the same.
    if (!isHere || (_isSeen && view->IsBeingBuilt()) || !view->GetMesh()) continue;
    const mat4 toScreen = clip * node.WorldMatrix();
    const Bounds& bounds = view->GetMesh()->bounds;
    if (!IsInView(toScreen, bounds)) continue;
    const float distance = (toScreen * vec4(bounds.Center(), 1)).w;
    auto& items = view->tint.a < 1 ? _clear : _solid;
    const auto& near = view->GetMesh();
    const bool isFar = near->far && IsFarAway(toScreen, distance);
    items.push_back({&_meshes.Of(isFar ? near->far : near), distance, MakeInstance(node.WorldMatrix(), view->tint)});
  }
  // Brings equal meshes together, so that `DrawItems` needs one call for each.
  std::ranges::stable_sort(_solid, {}, &Item::mesh);
  // Blending needs the farthest first, so here equal meshes share a call only when they happen to
  // be neighbours.
  std::ranges::stable_sort(_clear, std::greater(), &Item::distance);
}

// Sets this state anew at each call, since transparent models leave blending on. The depth
// comparison isn't part of it: callers that change it put `GL_LESS` back.
void WorldPainter::Use(const Program& program, const mat4& clip, const StillShadows& shadows) {
  program.Use();
  program.Set("clip", clip);
  shadows.Bind(program);
  glEnable(GL_DEPTH_TEST);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  glDisable(GL_BLEND);
}

void WorldPainter::DrawStill(const Camera& camera, const mat4& clip) const {
  const Margin margin;
  for (const auto& ground : _grounds) {
    if (!ground->still.IsSeen(camera, clip)) continue;
    Use(_large, margin.Around(clip), ground->shadows);
    ground->still.Draw(camera, clip, StillWorld::Faces::Large);
    ground->still.Draw(camera, clip, StillWorld::Faces::Base);
    glFlush();  // software rendering fills these many pixels while the vertices of the small faces are worked out
    Use(_small, margin.Around(clip), ground->shadows);
    glDepthFunc(GL_LEQUAL);  // at equal depth, a small face covers the wall or floor on which it lies
    ground->still.Draw(camera, clip, StillWorld::Faces::Small);
    glDepthFunc(GL_LESS);
  }
}

void WorldPainter::DrawMoving(const Camera& camera, const mat4& clip) {
  const Margin margin;
  for (const auto& ground : _grounds) {
    // Takes the clip without the margin, so that models outside the picture are dropped.
    Collect(camera, clip, *ground);
    if (_solid.empty() && _clear.empty()) continue;
    Use(_moving, margin.Around(clip), ground->shadows);
    glDepthFunc(GL_LEQUAL);  // at equal depth, a moving part covers a still one, as a door covers its frame
    DrawItems(_solid);
    glDepthFunc(GL_LESS);
    if (_clear.empty()) continue;
    glEnable(GL_BLEND);
    // Colours are already multiplied by alpha: at 0.5, the halved colour is added to half of what
    // lies behind.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    DrawItems(_clear);
  }
}

void WorldPainter::DrawItems(const std::vector<Item>& items) {
  _sent.clear();
  for (const Item& item : items) _sent.push_back(item.instance);
  glBindBuffer(GL_ARRAY_BUFFER, _instances);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(_sent.size() * sizeof(Instance)), _sent.data(), GL_STREAM_DRAW);
  // Items and instances share their order, so the first index of a run is also its place in the
  // buffer: meshes A, A, B give a draw of two from the start and a draw of one after two
  // instances.
  for (std::size_t first = 0, next = 0; first < items.size(); first = next) {
    while (next < items.size() && items[next].mesh == items[first].mesh) ++next;
    items[first].mesh->Draw(first * sizeof(Instance), next - first);
  }
}

}  // namespace engine
