/*
 * Throws a soft shadow from each moving model by sweeping the rectangle of its box from the shadow
 * of its foot to that of its top. `Draw` picks the models, `BoundsOf` measures and remembers their
 * boxes, and `AddSpot` adds a hexagon of twelve corners for each. All of them are then uploaded
 * and drawn in one call. The fragment shader works out how deep each pixel lies in the shadow, and
 * writes the remaining sunlight to the alpha channel alone.
 */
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

// Metres above the ground at which a shadow has faded out. It fades evenly: a foot at 1 m has a
// shadow of strength 0.75.
constexpr float kNoShadowAbove = 4;

// Only `place` varies over the hexagon; the shape and look are equal at all of its corners and are
// passed flat.
constexpr const char* kVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 cornerPlace;
layout(location = 2) in vec4 sweepAndHalf;
layout(location = 3) in vec2 cornerLook;
uniform mat4 clip;
out vec2 place;
flat out vec4 shape;
flat out vec2 look;
void main() {
  place = cornerPlace;
  shape = sweepAndHalf;
  look = cornerLook;
  gl_Position = clip * vec4(position, 1.0);
  gl_Position.z -= 0.0012 * gl_Position.w;  // nearer, so that shadows also fall on rugs and canvases on the floor
})";

// Measures the distance to a rounded rectangle at the point of the sweep nearest to the pixel,
// negative inside. With strength 0.75, the result is 0.25 deep inside, 0.625 on the outline, where
// the smoothstep gives one half, and 1 outside.
constexpr const char* kFragment = R"(
in vec2 place;
flat in vec4 shape;
flat in vec2 look;  // strength, softness
out vec4 result;
void main() {
  float radius = min(shape.z, shape.w) * 0.9;
  // The place along the sweep that is nearest to this pixel, in a space where the box is a square.
  vec2 way = shape.xy / max(shape.zw * shape.zw, 1e-6);
  vec2 middle = shape.xy * clamp(dot(place, way) / max(dot(shape.xy, way), 1e-6), 0.0, 1.0);
  vec2 corner = abs(place - middle) - shape.zw + radius;
  float outside = length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - radius;
  result = vec4(1.0 - look.x * (1.0 - smoothstep(-look.y, look.y, outside)));
})";

}  // namespace

MovingShadows::MovingShadows() : _program(kVertex, kFragment) {
  glGenVertexArrays(1, &_array);
  glBindVertexArray(_array);
  glGenBuffers(1, &_buffer);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  const auto at = [](std::size_t byte) { return reinterpret_cast<const void*>(byte); };
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Corner), at(offsetof(Corner, position)));
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), at(offsetof(Corner, place)));
  // One attribute of four floats reads `sweep` and the `half` that follows it, and the next does
  // the same with `strength` and `softness`. These members must stay neighbours in `Corner`.
  glVertexAttribPointer(2, 4, GL_FLOAT, GL_FALSE, sizeof(Corner), at(offsetof(Corner, sweep)));
  glVertexAttribPointer(3, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), at(offsetof(Corner, strength)));
  for (GLuint place = 0; place < 4; ++place) glEnableVertexAttribArray(place);
}

MovingShadows::~MovingShadows() {
  glDeleteBuffers(1, &_buffer);
  glDeleteVertexArrays(1, &_array);
}

const Bounds& MovingShadows::BoundsOf(ModelView& view) {
  const Node& node = view.GetNode();
  Shape& shape = _shapes[view.Id()];
  // Marks the shape as used, so that `Draw` doesn't forget it.
  shape.lastFrame = App::Get().time.frame;
  // Walking through the tree is saved as long as the node reports the same version.
  if (shape.treeVersion == node.TreeVersion()) return shape.bounds;
  shape.treeVersion = node.TreeVersion();
  shape.bounds = Bounds::Nothing();
  // Boxes are kept relative to the node, so they stay right while the whole model walks or turns.
  const mat4 toNode = glm::inverse(node.WorldMatrix());
  for (ModelView* part : node.GetAllBelow<ModelView>()) {
    // Counts the view itself and the named parts of the same model. Another model that hangs below
    // the node, such as a carried thing, doesn't widen this box.
    const bool isOwn = part == &view || (!part->part.empty() && part->model == view.model);
    if (!isOwn || !part->GetMesh()) continue;
    shape.bounds.Include(part->GetMesh()->bounds.MovedBy(toNode * part->GetNode().WorldMatrix()));
  }
  return shape.bounds;
}

void MovingShadows::AddSpot(const ModelView& view, const Bounds& box) {
  const Node& node = view.GetNode();
  const vec3 size = box.Size() * node.Scale();
  const vec3 foot = node.ToWorld({box.Center().x, box.min.y, box.Center().z});
  // A foot that sinks below the ground counts as standing on it.
  const float lift = std::max(foot.y, 0.0f);
  if (lift > kNoShadowAbove) return;

  const vec3 right = node.Right();
  // Only the turn around the vertical matters on the ground. The small offset avoids normalizing a
  // zero vector when the model's right points straight up.
  const vec2 across = glm::normalize(vec2(right.x, right.z) + vec2(1e-6f, 0)), along(-across.y, across.x);
  // The shadow of a lifted foot lies away from the sun: at 1 m, it is 0.53 m further along x and
  // 0.41 m along z.
  const vec2 start = vec2(foot.x, foot.z) + light::kShadowReach * lift;
  const vec2 reach = light::kShadowReach * size.y * 0.9f;
  // The shader works along the model's axes, where the rectangle isn't turned, so the sweep is
  // turned into them, too.
  const vec2 sweep(glm::dot(reach, across), glm::dot(reach, along));
  const vec2 half = vec2(size.x, size.z) * 0.47f;
  // The blur is 40% of the shorter half side, but at most 0.16 m. The hexagon is made wider by as
  // much, else the blur would be cut off.
  const float softness = std::min(std::min(half.x, half.y) * 0.4f, 0.16f);
  // The hexagon around two rectangles: the shadows of the box's foot and of its top.
  const vec2 away = glm::mix(vec2(-1), vec2(1), glm::greaterThanEqual(sweep, vec2(0))) * (half + softness);
  const vec2 side(away.x, -away.y);
  // `away` is the corner that points along the sweep. With a sweep of (1, 0.5) and `away` (0.5,
  // 0.5), the corners are (-0.5, -0.5), (0.5, -0.5), (1.5, 0), (1.5, 1), (0.5, 1) and (-0.5, 0.5).
  // The two corners left out, `away` and `sweep - away`, lie inside.
  const vec2 corners[] = {-away, side, sweep + side, sweep + away, sweep - side, -side};
  for (const int i : {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5}) {
    const vec2 place = start + across * corners[i].x + along * corners[i].y;
    // One centimetre above the ground, so that the two don't flicker through each other.
    _corners.push_back({{place.x, 0.01f, place.y}, corners[i], sweep, half, 1 - lift / kNoShadowAbove, softness});
  }
}

void MovingShadows::Draw(const Camera& camera, const std::vector<ModelView*>& models) {
  _corners.clear();
  const mat4 clip = camera.ProjectionMatrix() * camera.ViewMatrix();
  for (ModelView* view : models) {
    const Node& node = view->GetNode();
    // Parts are skipped because the box of their model already includes them.
    const bool throwsShadow = view->castsShadow && !view->isStatic && view->part.empty() && view->tint.a >= 1;
    if (!throwsShadow || (node.layers & camera.layers) == 0 || view->IsBeingBuilt()) continue;
    const mat4& matrix = node.WorldMatrix();
    // Must come before `BoundsOf`, which inverts this matrix.
    if (std::abs(glm::determinant(glm::mat3(matrix))) < 1e-9f) continue;  // things that pop up start at scale zero
    const Bounds& box = BoundsOf(*view);
    if (box.IsNothing() || !IsInView(clip * matrix, box)) continue;
    AddSpot(*view, box);
  }
  // Forgets models that weren't measured for more than 600 frames. This comes before the early
  // return, so it also happens when no shadow is drawn.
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
  // Things in front still hide a shadow, but shadows don't hide each other.
  glDepthMask(GL_FALSE);
  // The hexagon's winding changes with the direction of the sweep, so culling would drop some of
  // them.
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  // GL_MIN ignores the blend factors, so none are set.
  glBlendEquation(GL_MIN);
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_TRUE);
  glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(_corners.size()));
  // The masks and the equation are global state and would spoil later drawing. Blending stays on
  // and culling off.
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glBlendEquation(GL_FUNC_ADD);
  glDepthMask(GL_TRUE);
}

}  // namespace engine
