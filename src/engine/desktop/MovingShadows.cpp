#include "engine/desktop/MovingShadows.h"

#include <algorithm>
#include <cstddef>

#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/desktop/Light.h"
#include "engine/desktop/View.h"
#include "engine/model/ModelView.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

constexpr float kNoShadowAbove = 4;

constexpr const char* kVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 spotCorner;
layout(location = 2) in float spotStrength;
uniform mat4 clip;
out vec3 spot;
out float strength;
void main() {
  spot = spotCorner;
  strength = spotStrength;
  gl_Position = clip * vec4(position, 1.0);
  gl_Position.z -= 0.0012 * gl_Position.w;  // over rugs and tags
})";

constexpr const char* kFragment = R"(
in vec3 spot;
in float strength;
out vec4 result;
void main() {
  float far = length(vec2(spot.x - clamp(spot.x, 0.0, spot.z), spot.y));
  result = vec4(1.0 - strength * (1.0 - smoothstep(0.6, 1.35, far)));
})";

}  // namespace

MovingShadows::MovingShadows() : _program(kVertex, kFragment) {
  glGenVertexArrays(1, &_array);
  glBindVertexArray(_array);
  glGenBuffers(1, &_buffer);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  const auto at = [](std::size_t byte) { return reinterpret_cast<const void*>(byte); };
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Corner), at(offsetof(Corner, position)));
  glVertexAttribPointer(1, 3, GL_FLOAT, GL_FALSE, sizeof(Corner), at(offsetof(Corner, spot)));
  glVertexAttribPointer(2, 1, GL_FLOAT, GL_FALSE, sizeof(Corner), at(offsetof(Corner, strength)));
  for (GLuint place = 0; place < 3; ++place) glEnableVertexAttribArray(place);
}

MovingShadows::~MovingShadows() {
  glDeleteBuffers(1, &_buffer);
  glDeleteVertexArrays(1, &_array);
}

const Bounds& MovingShadows::BoundsOf(ModelView& view) {
  const Node& node = view.GetNode();
  Shape& shape = _shapes[view.Id()];
  shape.lastFrame = App::Get().time.frame;
  if (shape.treeVersion == node.TreeVersion()) return shape.bounds;
  shape.treeVersion = node.TreeVersion();
  shape.bounds = Bounds::Nothing();
  const mat4 toNode = glm::inverse(node.WorldMatrix());
  for (ModelView* part : node.GetAllBelow<ModelView>()) {
    const bool isOwn = part == &view || (!part->part.empty() && part->model == view.model);
    if (!isOwn || !part->GetMesh()) continue;
    shape.bounds.Include(part->GetMesh()->bounds.MovedBy(toNode * part->GetNode().WorldMatrix()));
  }
  return shape.bounds;
}

void MovingShadows::AddSpot(vec3 foot, float height, float radius) {
  const float lift = std::max(foot.y, 0.0f);
  const vec2 start = vec2(foot.x, foot.z) + light::kShadowReach * (lift + radius * 0.5f);
  const vec2 along = glm::normalize(light::kShadowReach);
  const vec2 across(-along.y, along.x);
  const float length = std::max(height - radius * 1.5f, 0.0f) * glm::length(light::kShadowReach) / radius;
  constexpr float kEdge = 1.4f;
  const vec2 corners[] = {{-kEdge, -kEdge}, {length + kEdge, -kEdge}, {length + kEdge, kEdge}, {-kEdge, kEdge}};
  for (const int i : {0, 1, 2, 0, 2, 3}) {
    const vec2 place = start + (along * corners[i].x + across * corners[i].y) * radius;
    _corners.push_back({{place.x, 0.01f, place.y}, vec3(corners[i], length), 1 - lift / kNoShadowAbove});
  }
}

void MovingShadows::Draw(const Camera& camera, const std::vector<ModelView*>& models) {
  _corners.clear();
  const mat4 clip = camera.ProjectionMatrix() * camera.ViewMatrix();
  for (ModelView* view : models) {
    const Node& node = view->GetNode();
    const bool throwsShadow = view->castsShadow && !view->isStatic && view->part.empty() && view->tint.a >= 1;
    if (!throwsShadow || (node.layers & camera.layers) == 0) continue;
    const mat4& matrix = node.WorldMatrix();
    if (std::abs(glm::determinant(glm::mat3(matrix))) < 1e-9f) continue;  // what pops up begins as nothing
    const Bounds& box = BoundsOf(*view);
    if (box.IsNothing() || !IsInView(clip * matrix, box)) continue;
    const vec3 size = box.Size() * node.Scale();
    const vec3 foot(matrix * vec4(box.Center().x, box.min.y, box.Center().z, 1));
    if (foot.y < kNoShadowAbove) AddSpot(foot, size.y, std::max(std::min(size.x, size.z) * 0.5f, 0.05f));
  }
  std::erase_if(_shapes,
                [now = App::Get().time.frame](const auto& entry) { return entry.second.lastFrame < now - 600; });
  if (_corners.empty()) return;

  _program.Use();
  _program.Set("clip", clip);
  glBindVertexArray(_array);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(_corners.size() * sizeof(Corner)), _corners.data(),
               GL_STREAM_DRAW);
  glEnable(GL_DEPTH_TEST);
  glDepthMask(GL_FALSE);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glBlendEquation(GL_MIN);
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_TRUE);
  glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(_corners.size()));
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glBlendEquation(GL_FUNC_ADD);
  glDepthMask(GL_TRUE);
}

}  // namespace engine
