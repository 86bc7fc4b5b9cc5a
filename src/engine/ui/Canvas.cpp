/*
 * Keeps a flat list of the nodes below a canvas and turns it into sizes, states and quads.
 * `LayOut` fits the canvas to the window and looks for changes in the tree, the parts, the places
 * and the groups above. If there are any, it arranges, reads the states and paints, in that order,
 * because states need sizes and painting needs both. `_sizes` and `_states` share their indices
 * with `_entries`. `TargetAt` searches the same lists, so it lays out first. A nested canvas is a
 * single entry here and handles its own content.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Group.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

namespace {

/// The largest factor at which all of the reference size fits into the window.
float FittingFactor() {
  const Renderer& renderer = App::Get().renderer;
  return std::min(static_cast<float>(renderer.Width()) / Canvas::kReference.x,
                  static_cast<float>(renderer.Height()) / Canvas::kReference.y);
}

/// Enlarges the touch area of a pressed widget, which may have shrunk under the finger.
constexpr float kHeldGrowth = 1.25f;

}  // namespace

void Canvas::Describe(Fields<Canvas>& fields) {
  fields.Add<&Canvas::order>("order").Add<&Canvas::isInWorld>("isInWorld").Add<&Canvas::camera>("camera");
  fields.Add<&Canvas::factor>("factor").Add<&Canvas::leastHeight>("leastHeight");
}

void Canvas::OnCreated() {
  const Node* parent = GetNode().Parent();
  const Canvas* above = parent ? parent->GetAbove<Canvas>() : nullptr;
  // A nested canvas follows the one above and keeps its own scale, since the outer canvas is
  // already scaled to the window.
  if (above) {
    GetNode().layers = above->GetNode().layers;
    isInWorld = above->isInWorld;
    return;
  }
  if (!isInWorld && (GetNode().layers & kInterfaceLayers) == 0) GetNode().layers = kInterfaceLayers;
  if (GetNode().LocalScale() == vec3(1)) GetNode().SetLocalScale(kUnit);
  FitToScreen();
}

void Canvas::OnEnabled() {
  // Makes the next `TakeChanges` collect the entries again, as the tree may have changed while the
  // canvas was off.
  _treeVersion = 0;
  if (camera && camera->layers == kWorldLayers) camera->layers = kInterfaceLayers;
  App::Get().interface.Add(*this);
}

void Canvas::OnDisabled() { App::Get().interface.Remove(*this); }

int Canvas::Depth() const {
  int depth = 0;
  for (const Node* node = GetNode().Parent(); node; node = node->Parent()) depth += node->Get<Canvas>() != nullptr;
  return depth;
}

float Canvas::ReadableFactor() { return 0.47f * App::Get().renderer.Density(); }

float Canvas::Factor() const {
  if (factor > 0) return factor;
  const vec2 window(App::Get().renderer.Width(), App::Get().renderer.Height());
  // `most` falls below `usual` when `leastHeight` exceeds the reference height; the `max` below
  // keeps the bounds of `clamp` in order. In a window of 1242 x 1344 with a `leastHeight` of 1344,
  // `usual` is 0.5 and `most` is 1, so a readable factor of 0.94 is used as it is.
  const float usual = FittingFactor(), most = std::min(window.x / kReference.x, window.y / leastHeight);
  return std::clamp(ReadableFactor(), usual, std::max(usual, most));
}

// --- Entries ---

void Canvas::Collect() {
  _treeVersion = GetNode().TreeVersion();
  _entries.clear();
  _parts.clear();
  CollectNode(GetNode(), -1);
}

int Canvas::CollectNode(Node& node, int parent) {
  // A node is added before its children, so a parent's index is smaller than theirs and everything
  // below it follows in one run, up to `end`.
  const int index = static_cast<int>(_entries.size());
  CanvasEntry entry;
  entry.node = &node;
  entry.parent = parent;
  for (const auto& component : node.Components()) {
    if (!component->IsActive()) continue;
    if (auto* part = dynamic_cast<InterfacePart*>(component.get())) {
      part->Join(entry);
      _parts.push_back(part);
    } else if (parent >= 0 && dynamic_cast<Canvas*>(component.get())) {
      entry.isOtherCanvas = true;
    }
  }
  if (entry.isOtherCanvas) {
    // This canvas places the other one's rectangle; what is drawn or touched on that node belongs to the other canvas.
    std::erase_if(_parts, [&](InterfacePart* part) {
      return &part->GetNode() == &node && part != static_cast<InterfacePart*>(entry.rectangle);
    });
    entry.widgets.clear();
    entry.target = nullptr;
  }
  // Read before the entry is moved from.
  const bool goesOn = !entry.isOtherCanvas;
  _entries.push_back(std::move(entry));
  if (goesOn) {
    for (const auto& child : node.Children()) {
      if (child->IsActive()) CollectNode(*child, index);
    }
  }
  // Reached by index, because adding the children may have moved the vector's storage.
  _entries[index].end = static_cast<int>(_entries.size());
  return index;
}

bool Canvas::TakeChanges() {
  bool hasChanged = _treeVersion != GetNode().TreeVersion();
  if (hasChanged) Collect();
  // `|=` doesn't stop at the first change: every part has to take its own, or it would report it
  // again at the next layout.
  for (InterfacePart* part : _parts) hasChanged |= part->TakeChange();
  for (const CanvasEntry& entry : _entries) hasChanged |= entry.placeVersion != entry.node->PlaceVersion();
  hasChanged |= TakeChangeOf(StateAbove(), _above);
  // The canvas above may have taken the rectangle's change already, so its size is compared again here.
  const vec2 size = _entries[0].rectangle ? _entries[0].rectangle->Size() : vec2(0);
  return hasChanged | TakeChangeOf(size, _rootSize);
}

// --- Place and size ---

void Canvas::FitToScreen() {
  if (isInWorld || IsNested()) return;
  const vec2 window(App::Get().renderer.Width(), App::Get().renderer.Height());
  // World metres for one pixel. In a window of 621 x 1344 the fitting factor is 0.5, so a pixel is
  // 0.01 m and the camera's size becomes 1344 * 0.01 / 2 = 6.72. With a `Factor()` of 1 the canvas
  // is scaled to 0.01 and its rectangle is 621 x 1344 units.
  const float pixel = kUnit / FittingFactor();  // the same for all canvases: one camera draws them
  if (auto* rectangle = GetNode().Get<Rectangle>()) rectangle->size = window / Factor();
  const vec3 scale(pixel * Factor());
  if (GetNode().LocalScale() != scale) GetNode().SetLocalScale(scale);
  if (camera) camera->orthographicSize = window.y * pixel / 2;
}

vec2 Canvas::ContentSize(float width) {
  if (_treeVersion != GetNode().TreeVersion()) {
    Collect();
    _treeVersion = 0;  // so that the next `LayOut` still notices the change
  }
  return Arrangement(_entries).ContentSize(0, width);
}

void Canvas::LayOut() {
  FitToScreen();
  // Noted even if nothing has changed: `Interface::LayOut` skips a canvas only if it was shrunk
  // away at its last layout and still is.
  _wasShrunkAway = IsShrunkAway();
  if (!TakeChanges()) return;
  Arrangement arrangement(_entries);
  arrangement.Run();
  _sizes = arrangement.TakeSizes();
  for (CanvasEntry& entry : _entries) {
    // Read after the arrangement has run, so that the places it has set aren't taken for new
    // changes next time.
    entry.placeVersion = entry.node->PlaceVersion();
    if (entry.rectangle) entry.rectangle->TakeChange();  // sizes set by this layout don't count as changes
  }
  ReadStates();
  if (App::Get().renderer.IsVisible()) Paint();
}

// --- Rules of groups and masks ---

void Canvas::State::Obey(const Group& group) {
  // Rules add up on the way down: 0.5 within 0.5 gives an alpha of 0.25, and a flag that is off
  // can't be turned on again further below.
  alpha *= group.alpha;
  isInteractable &= group.isInteractable;
  blocksTouches &= group.blocksTouches;
}

namespace {

/// The part of `inner` that also lies in `outer`, if any; both in the same plane, neither turned against the other.
std::optional<Clip> Cut(const Clip& inner, const Clip& outer) {
  if (!outer.IsSet()) return inner;
  // Where the outer edge begins and ends, as shares of the inner one. For an inner edge from 0 to
  // 100 and an outer one from 50 to 150, this gives 0.5 and 1.5, limited to 1: the right half
  // remains. An edge without length gives an empty range, and so no cut.
  const auto range = [&](vec3 edge, vec3 outerEdge) {
    const float length = glm::dot(edge, edge);
    const float from = length > 0 ? glm::dot(outer.corner - inner.corner, edge) / length : 0;
    const float to = length > 0 ? from + glm::dot(outerEdge, edge) / length : 0;
    return vec2(std::clamp(from, 0.0f, 1.0f), std::clamp(to, 0.0f, 1.0f));
  };
  const vec2 x = range(inner.right, outer.right), y = range(inner.up, outer.up);
  if (x[0] >= x[1] || y[0] >= y[1]) return std::nullopt;
  Clip cut = inner;
  cut.corner += inner.right * x[0] + inner.up * y[0];
  cut.right = inner.right * (x[1] - x[0]);
  cut.up = inner.up * (y[1] - y[0]);
  // The outer fade counts from the outer lower edge. If it is 30 high and the cut begins 10 above
  // that edge, 20 of it are left.
  const float aboveOuterEdge = glm::dot(cut.corner - outer.corner, glm::normalize(inner.up));
  cut.fade = std::max(inner.fade, outer.fade - aboveOuterEdge);
  return cut;
}

}  // namespace

Canvas::State Canvas::StateAbove() {
  const Node* top = &GetNode();
  while (top->Parent()) top = top->Parent();
  // The list of groups is kept until the tree changes or the canvas hangs under another top; the
  // groups' rules themselves are read anew at each call.
  if (TakeChangeOf({top->Id(), top->TreeVersion()}, _treeAbove)) {
    _groupsAbove.clear();
    for (const Node* node = GetNode().Parent(); node; node = node->Parent()) {
      if (const Group* group = node->Get<Group>()) _groupsAbove.push_back(group);
    }
  }
  State state;
  for (const Group* group : _groupsAbove) {
    if (group->IsActive()) state.Obey(*group);
  }
  return state;
}

Canvas::State Canvas::StateOf(int index) const {
  const CanvasEntry& entry = _entries[index];
  // The parent's state must be in `_states` already, which the order of the entries ensures.
  State state = entry.parent < 0 ? _above : _states[entry.parent];
  if (entry.group) state.Obey(*entry.group);
  if (entry.mask) {
    const mat4& matrix = entry.node->WorldMatrix();
    // The lower left corner seen from the pivot: a pivot of (0.5, 0.5) and a size of (100, 40)
    // give (-50, -20).
    const vec2 corner = entry.rectangle ? -entry.rectangle->pivot * _sizes[index] : vec2(0);
    Clip clip;
    clip.corner = vec3(matrix * vec4(corner, 0, 1));
    clip.right = vec3(matrix[0]) * _sizes[index].x;
    clip.up = vec3(matrix[1]) * _sizes[index].y;
    clip.fade = entry.mask->fade * glm::length(vec3(matrix[1]));
    if (const auto cut = Cut(clip, state.clip)) {
      state.clip = *cut;
    } else {
      // Nothing of the mask is visible. Everything below inherits this, so it is neither painted
      // nor touched.
      state.alpha = 0;
      state.blocksTouches = false;
    }
  }
  return state;
}

void Canvas::ReadStates() {
  _states.clear();
  _states.reserve(_entries.size());
  for (int i = 0; i < static_cast<int>(_entries.size()); ++i) _states.push_back(StateOf(i));
}

void Canvas::Paint() {
  _layer.layers = GetNode().layers;
  _layer.isInWorld = isInWorld;
  _layer.version = NextLayerVersion();
  _layer.quads.clear();
  // Parents come before their children, so children are painted over them.
  for (std::size_t i = 0; i < _entries.size(); ++i) {
    const CanvasEntry& entry = _entries[i];
    if (entry.widgets.empty() || _states[i].alpha <= 0) continue;
    const Area area{entry.rectangle ? -entry.rectangle->pivot * _sizes[i] : vec2(0), _sizes[i]};
    Painter painter(_layer.quads, *entry.node, _states[i].alpha, _states[i].clip);
    for (Widget* widget : entry.widgets) widget->Paint(painter, area);
  }
}

// --- Touches ---

vec3 Canvas::PixelToWorld(vec2 pixel) const {
  const Renderer& renderer = App::Get().renderer;
  const vec2 middle = vec2(renderer.Width(), renderer.Height()) / 2.0f;
  // Ends as the outermost canvas, the one that `FitToScreen` scales to the window.
  const Canvas* root = this;
  for (const Node* node = GetNode().Parent(); node; node = node->Parent()) {
    if (const auto* canvas = node->Get<Canvas>()) root = canvas;
  }
  return root->GetNode().ToWorld(vec3((pixel - middle) / root->Factor(), 0));
}

TouchHit Canvas::TargetAt(vec2 pixel) {
  if (isInWorld || GetNode().IsDestroyed()) return {};
  LayOut();  // widgets may have been destroyed since the last frame
  const vec3 point = PixelToWorld(pixel);
  // Backwards, so that what was painted last, on top, is found first.
  for (int i = static_cast<int>(_entries.size()) - 1; i >= 0; --i) {
    const CanvasEntry& entry = _entries[i];
    if (!entry.target || !entry.rectangle || !_states[i].blocksTouches) continue;
    const vec3 scale = entry.node->Scale();
    if (scale.x == 0 || scale.y == 0) continue;  // scaled to nothing: every point would seem to lie inside
    const vec2 local(entry.node->ToLocal(point));
    // Small targets grow evenly around their middle: with a smallest width of 88, one that is 40
    // wide gains 24 on either side.
    vec2 size = glm::max(_sizes[i], entry.target->smallestSize);
    if (entry.target->IsHeld()) size *= kHeldGrowth;
    const vec2 center = (0.5f - entry.rectangle->pivot) * _sizes[i];
    if (!Area{center - size * 0.5f, size}.Contains(local)) continue;
    const Clip& clip = _states[i].clip;
    if (clip.IsSet()) {
      // Shares of the clip's edges, from 0 to 1 inside, so touches on cut-off parts don't count.
      const float x = glm::dot(point - clip.corner, clip.right) / glm::dot(clip.right, clip.right);
      const float y = glm::dot(point - clip.corner, clip.up) / glm::dot(clip.up, clip.up);
      if (x < 0 || x > 1 || y < 0 || y > 1) continue;
    }
    // A target that isn't interactable is returned too, so the touch doesn't reach what lies
    // behind it.
    return {entry.target, _states[i].isInteractable};
  }
  return {};
}

}  // namespace engine
