#include "engine/desktop/WorldPainter.h"

#include <algorithm>

#include "engine/camera/Camera.h"
#include "engine/desktop/Light.h"
#include "engine/desktop/StillShadows.h"
#include "engine/model/ModelView.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

constexpr const char* kVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 rowX;
layout(location = 4) in vec4 rowY;
layout(location = 5) in vec4 rowZ;
layout(location = 6) in vec4 tint;
uniform mat4 clip;
out vec4 lit;
out vec3 shaded, shadowPlace;
void main() {
  vec4 local = vec4(position, 1.0);
  vec3 world = vec3(dot(rowX, local), dot(rowY, local), dot(rowZ, local));
  vec3 facing = vec3(dot(rowX.xyz, normal.xyz), dot(rowY.xyz, normal.xyz), dot(rowZ.xyz, normal.xyz));
  Shade(color.rgb * tint.rgb, color.a, normalize(facing), normal.w > 0.5, lit.rgb, shaded);
  lit.a = tint.a;
  shadowPlace = ShadowPlace(world);
  gl_Position = clip * vec4(world, 1.0);
})";

constexpr const char* kFragment = R"(
in vec4 lit;
in vec3 shaded, shadowPlace;
out vec4 result;
void main() {
  vec2 light = LightAt(shadowPlace);
  result = vec4(mix(shaded, lit.rgb, light.x) * (0.5 + 0.5 * light.y), 1.0) * lit.a;
})";

}  // namespace

bool IsInView(const mat4& clip, const Bounds& box) {
  int outside[5] = {};
  for (int i = 0; i < 8; ++i) {
    const vec3 corner(i & 1 ? box.min.x : box.max.x, i & 2 ? box.min.y : box.max.y, i & 4 ? box.min.z : box.max.z);
    const vec4 p = clip * vec4(corner, 1);
    outside[0] += p.x < -p.w;
    outside[1] += p.x > p.w;
    outside[2] += p.y < -p.w;
    outside[3] += p.y > p.w;
    outside[4] += p.z < -p.w;
  }
  return std::ranges::find(outside, 8) == std::end(outside);
}

WorldPainter::WorldPainter()
    : _program(std::string(light::kShading) + kStillShadowLookup + kVertex, std::string(kStillShadowLookup) + kFragment) {
  glGenBuffers(1, &_instances);
}

WorldPainter::~WorldPainter() { glDeleteBuffers(1, &_instances); }

bool WorldPainter::Collect(const Camera& camera, const std::vector<ModelView*>& models, MeshStore& meshes) {
  _solid.clear();
  _clear.clear();
  const mat4 clip = camera.ProjectionMatrix() * camera.ViewMatrix();
  for (ModelView* view : models) {
    const Node& node = view->GetNode();
    if ((node.layers & camera.layers) == 0 || view->tint.a <= 0 || !view->GetMesh()) continue;
    const mat4& matrix = node.WorldMatrix();
    const mat4 toScreen = clip * matrix;
    const Bounds& bounds = view->GetMesh()->bounds;
    if (!IsInView(toScreen, bounds)) continue;
    const float distance = (toScreen * vec4(bounds.Center(), 1)).w;
    auto& items = view->tint.a < 1 ? _clear : _solid;
    items.push_back({&meshes.Of(view->GetMesh()), distance, MakeInstance(matrix, view->tint)});
  }
  std::ranges::stable_sort(_solid, {}, &Item::mesh);
  std::ranges::stable_sort(_clear, std::greater(), &Item::distance);
  return !_solid.empty() || !_clear.empty();
}

void WorldPainter::Draw(const mat4& view, const StillShadows& shadows) {
  _triangles = 0;
  _program.Use();
  _program.Set("clip", view);
  shadows.Bind(_program);
  glEnable(GL_DEPTH_TEST);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  glDisable(GL_BLEND);
  DrawItems(_solid);
  if (_clear.empty()) return;
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  DrawItems(_clear);
}

void WorldPainter::DrawItems(const std::vector<Item>& items) {
  _sent.clear();
  for (const Item& item : items) _sent.push_back(item.instance);
  glBindBuffer(GL_ARRAY_BUFFER, _instances);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(_sent.size() * sizeof(Instance)), _sent.data(), GL_STREAM_DRAW);
  for (std::size_t first = 0, next = 0; first < items.size(); first = next) {
    while (next < items.size() && items[next].mesh == items[first].mesh) ++next;
    items[first].mesh->Draw(first * sizeof(Instance), next - first);
    _triangles += items[first].mesh->Triangles() * static_cast<int>(next - first);
  }
}

}  // namespace engine
