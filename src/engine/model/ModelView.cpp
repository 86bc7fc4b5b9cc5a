/*
 * Shows a model by spreading it over a tree of nodes. A view with an empty `part` stands for the
 * whole model: it places a child node for each further part and copies its own settings into the
 * views there. Views of parts don't spread further. Meshes are fetched on the first `GetMesh`, and
 * clearing `_hasMesh` makes the next call fetch again.
 */
#include "engine/model/ModelView.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/base/EraseLast.h"
#include "engine/base/Clock.h"
#include "engine/model/ModelLibrary.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

Node& ChildOf(Node& parent, const std::string& name) {
  for (const auto& child : parent.Children()) {
    if (child->Name() == name) return *child;
  }
  return parent.CreateChild(name);
}

}  // namespace

void ModelView::Describe(Fields<ModelView>& fields) {
  fields.Add<&ModelView::model>("model").KeyIn("models").Required();
  fields.Add<&ModelView::part>("part").Add<&ModelView::colors>("colors").Add<&ModelView::tint>("tint");
  fields.Add<&ModelView::stretch>("stretch").Add<&ModelView::isMirrored>("isMirrored");
  fields.Add<&ModelView::castsShadow>("castsShadow").Add<&ModelView::isStatic>("isStatic");
}

void ModelView::OnCreated() { Spread(); }
void ModelView::OnEnabled() { App::Get().renderer.models.push_back(this); }
void ModelView::OnDisabled() { EraseLast(App::Get().renderer.models, this); }

void ModelView::SetModel(std::string key) {
  ModelLibrary& models = App::Get().models;
  // Must come before `model` changes, as the old outline tells which parts to remove.
  if (!model.empty()) RemoveParts(models.Find(model), models.Find(key));
  model = std::move(key);
  _hasMesh = false;
  Spread();
}

void ModelView::SetColors(ModelColors newColors) {
  colors = std::move(newColors);
  _hasMesh = false;
  Spread();
}

const std::shared_ptr<const Mesh>& ModelView::GetMesh() {
  // The flag is separate from the pointer so that a null mesh is remembered too, instead of being
  // requested every time.
  if (!std::exchange(_hasMesh, true)) _mesh = App::Get().models.MeshOf(model, part, {colors, stretch, isMirrored});
  return _mesh;
}

bool ModelView::IsBeingBuilt() const {
  App& app = App::Get();
  return !_hasMesh && app.clock.IsRealTime() && !app.models.IsBuilt(model);
}

void ModelView::RemoveParts(const Model& old, const Model& wanted) {
  for (const Model::Part& each : old.parts) {
    const bool isKept = std::ranges::find(wanted.parts, each.name, &Model::Part::name) != wanted.parts.end();
    const Node* node = isKept ? nullptr : GetNode().Find(each.name);
    ModelView* view = node ? node->Get<ModelView>() : nullptr;
    // Only the view goes; its node stays. A view that shows another part is left alone.
    if (view && view->part == each.name) Destroy(*view);
  }
}

void ModelView::Spread() {
  if (model.empty() || !part.empty()) return;
  const Model& shown = App::Get().models.Find(model);
  std::vector<Node*> nodes{&GetNode()};
  for (std::size_t i = 1; i < shown.parts.size(); ++i) {
    const Model::Part& each = shown.parts[i];
    // Relies on parents being listed before their children. `nodes` has the same indices as
    // `shown.parts`, so parts without a shape are added as well.
    Node& node = ChildOf(*nodes[each.parent], each.name);
    nodes.push_back(&node);
    const vec3 side{isMirrored ? -1 : 1, 1, 1};
    node.SetLocalPosition(each.pivot * side);
    // Mirroring at x = 0 keeps turns about x and reverses those about y and z: 30 degrees about y
    // become -30.
    node.SetLocalRotation(isMirrored ? quat(each.turn.w, each.turn.x, -each.turn.y, -each.turn.z) : each.turn);
    if (!each.hasShape) continue;
    ModelView* view = node.Get<ModelView>();
    // A new view has no model yet, so its own `Spread` does nothing; its fields are filled below.
    if (!view) view = &node.Add<ModelView>();
    view->model = model;
    view->part = each.name;
    view->colors = colors;
    view->stretch = stretch;
    view->isMirrored = isMirrored;
    view->tint = tint;
    view->castsShadow = castsShadow;
    view->isStatic = isStatic;
    view->_hasMesh = false;
  }
}

}  // namespace engine
